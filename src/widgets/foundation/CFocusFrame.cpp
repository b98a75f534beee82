#include "widgets/foundation/CFocusFrame.h"

#include <QApplication>

CFocusFrame::CFocusFrame(QWidget* parent, const char* name) : QFrame(parent)
{
    setObjectName(QString::fromUtf8(name));
    connect(qApp, &QApplication::focusChanged, this, &CFocusFrame::focusChange);
}

void CFocusFrame::focusChange(QWidget*, QWidget* to)
{
    if (to && (to == this || isAncestorOf(to)))
        emit hadFocus();
}
