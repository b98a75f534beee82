#include "console/sync/input_pause.h"

#include <chrono>

#include <QCoreApplication>
#include <QKeyEvent>
#include <QTimer>

using namespace std::chrono_literals;

InputPause::InputPause(QWidget& window) : QObject(&window)
{
    QCoreApplication::instance()->installEventFilter(this);
    QTimer::singleShot(1s, this, &QObject::deleteLater);
}

bool InputPause::eventFilter(QObject*, QEvent* event)
{
    if (event->type() == QEvent::MouseButtonPress || event->type() == QEvent::MouseButtonDblClick)
        return true;
    if (event->type() != QEvent::KeyPress && event->type() != QEvent::ShortcutOverride)
        return false;
    const int key = static_cast<QKeyEvent*>(event)->key();
    if (key != Qt::Key_Return && key != Qt::Key_Enter && key != Qt::Key_Space)
        return false;
    event->accept(); // Otherwise the key would go on as a shortcut.
    return true;
}
