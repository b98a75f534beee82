#pragma once

#include "com/api.h"

class QWidget;

// Gives the keyboard focus to the editor window around a widget, or to the widget itself if it is one.
KV_API void focusEditorWindow(QWidget* widget);
