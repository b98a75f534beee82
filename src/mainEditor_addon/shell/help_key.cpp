#include "mainEditor_addon/shell/help_key.h"

#include <QCoreApplication>
#include <QKeyEvent>

#include "include/client_services.h"

HelpKey::HelpKey(IClientServices& services, QObject* parent) : QObject(parent), m_services(services)
{
    QCoreApplication::instance()->installEventFilter(this);
}

// Takes the key before its window hands it to a control, so each press is seen only once.
bool HelpKey::eventFilter(QObject*, QEvent* event)
{
    const QEvent::Type type = event->type();
    if (type != QEvent::ShortcutOverride && type != QEvent::KeyPress && type != QEvent::KeyRelease)
        return false;
    const auto& key = static_cast<const QKeyEvent&>(*event);
    if (key.keyCombination() != QKeyCombination(Qt::Key_F1))
        return false;
    event->accept(); // Otherwise, the menu entry would take the key as its shortcut.
    if (type == QEvent::KeyRelease)
        m_repeats.noteRelease(key);
    else if (type == QEvent::KeyPress && !m_repeats.isRepeat(key))
        m_services.ShowHelp(editorManual);
    return true;
}
