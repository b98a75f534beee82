#pragma once

#include <QObject>

#include "com/api.h"
#include "com/fixed_types.h"

namespace NS_Utilities {

// On the GUI thread closes the open pop-up. True when none is open afterwards.
KV_API bool cancelPopupWidgets();

// Whether a result means that the user cancelled.
KV_API bool aborted(LONG result);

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
