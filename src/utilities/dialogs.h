#pragma once

#include <QMap>
#include <QMessageBox>
#include <QObject>

#include "com/api.h"
#include "com/fixed_types.h"

namespace NS_Utilities {

// Closes the open pop-up, but only on the GUI thread. True: none is open now.
KV_API bool cancelPopupWidgets();

// Whether a result means that the user cancelled.
KV_API bool aborted(LONG result);

// Asks the user before something is lost. Letter keys don't answer, since the user may still be typing, or hold the key
// that has opened the question. Return gives the safe answer. Escape and a closed window give Cancel if there is such a
// button, else the safe answer. Buttons can have texts of their own.
KV_API QMessageBox::StandardButton ask(QWidget* parent, const QString& title, const QString& text,
                                       QMessageBox::StandardButtons answers, QMessageBox::StandardButton safeAnswer,
                                       const QMap<QMessageBox::StandardButton, QString>& buttonTexts = {});

// Lets a long-running service see an open modal dialog, and close it.
class KV_API TModalDialogObserver : public QObject {
    Q_OBJECT

public:
    explicit TModalDialogObserver(QObject* parent);

    bool moreProcessingNeeded() const;

public slots:
    void cancelAllDialogs(); // Closes only the topmost one, from the event loop.
};

} // namespace NS_Utilities
