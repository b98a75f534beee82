#pragma once

#include <QMap>
#include <QMessageBox>
#include <QObject>

#include "com/api.h"
#include "com/fixed_types.h"

namespace NS_Utilities {

// On the GUI thread closes the open pop-up. True when none is open afterwards.
KV_API bool cancelPopupWidgets();

// Whether a result means that the user cancelled.
KV_API bool aborted(LONG result);

// Asks people something before their work goes. No letter answers, since they may still be typing, or hold the key that
// has brought the question. The safe answer is the one of Return; Escape or a window that has gone give it, too, or
// Cancel where that is offered. Buttons can have texts of their own.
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
    void cancelAllDialogs(); // from the event loop, one at a time
};

} // namespace NS_Utilities
