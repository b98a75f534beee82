#include "utilities/dialogs.h"

#include <QApplication>
#include <QTimer>
#include <QWidget>

#include "utilities/threads.h"

using namespace NS_Utilities;

bool NS_Utilities::cancelPopupWidgets()
{
    if (mainThreadRunning())
        if (QWidget* popup = QApplication::activePopupWidget())
            popup->close();
    return !QApplication::activePopupWidget();
}

bool NS_Utilities::aborted(LONG result)
{
    constexpr LONG cancelledOperation = 1223;
    return result == cancelledOperation || result == E_ABORT;
}

TModalDialogObserver::TModalDialogObserver(QObject* parent) : QObject(parent) {}

bool TModalDialogObserver::moreProcessingNeeded() const
{
    return qApp && QApplication::activeModalWidget();
}

void TModalDialogObserver::cancelAllDialogs()
{
    if (!mainThreadRunning())
        return;
    if (QWidget* dialog = QApplication::activeModalWidget())
        QTimer::singleShot(0, dialog, SLOT(reject()));
}
