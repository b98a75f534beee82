#pragma once

#include <QObject>
#include <QRect>

#include "com/api.h"

class QWidget;

// Event filters on a widget and all widgets inside it.
KV_API void installEventFilterRecursive(QObject& filter, QWidget& widget);

// The same for the widgets that lie wholly in a part of the widget; an invalid rectangle is all of it.
KV_API void installEventFilterInRect(QObject& filter, QWidget& widget, bool install, const QRect& part = {});

// Takes all keys from the widgets that it filters. Use it for controls under a cover: the cover stops only the pointer,
// and keys would still turn the control that has the focus.
class KV_API KeyBlock : public QObject {
public:
    bool eventFilter(QObject* covered, QEvent* event) override;
};
