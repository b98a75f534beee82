#pragma once

#include <QRect>

#include "com/api.h"

class QObject;
class QWidget;

// Event filters on a widget and all widgets inside it.
KV_API void installEventFilterRecursive(QObject& filter, QWidget& widget);

// The same for the widgets that lie wholly in a part of the widget; an invalid rectangle is all of it.
KV_API void installEventFilterInRect(QObject& filter, QWidget& widget, bool install, const QRect& part = {});
