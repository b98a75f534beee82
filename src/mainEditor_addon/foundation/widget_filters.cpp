#include "mainEditor_addon/foundation/widget_filters.h"

#include <QEvent>
#include <QWidget>

void installEventFilterRecursive(QObject& filter, QWidget& widget)
{
    installEventFilterInRect(filter, widget, true);
}

void installEventFilterInRect(QObject& filter, QWidget& widget, bool install, const QRect& part)
{
    for (QWidget* child : widget.findChildren<QWidget*>(Qt::FindDirectChildrenOnly))
        if (!part.isValid())
            installEventFilterInRect(filter, *child, install);
        else if (part.intersects(child->geometry()))
            installEventFilterInRect(filter, *child, install, part.translated(-child->pos()));

    if (part.isValid() && !part.contains(widget.rect()))
        return;
    if (install)
        widget.installEventFilter(&filter);
    else
        widget.removeEventFilter(&filter);
}

bool KeyBlock::eventFilter(QObject*, QEvent* event)
{
    return event->type() == QEvent::KeyPress || event->type() == QEvent::KeyRelease;
}
