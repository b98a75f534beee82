#pragma once

#include "com/api.h"

class QWidget;

namespace NS_Utilities {

// For a new editor window: deletes it, says so unless silent, and answers null when the system holds
// too many windows already.
KV_API QWidget* checkForSystemLimit(QWidget* widget, const char* title, bool silent);

// The widget and all below it; all widgets of the program for null.
KV_API int numberOfWidgets(QWidget* widget);

// Disabled, a window shows a faded picture of itself in place of its widgets.
//   disable, keep:     cover it          enable, keep:     uncover it
//   disable, destroy:  delete it later   enable, destroy:  drop the cover and show the window
KV_API void hideShowWidgets(bool disable, QWidget* widget, bool destroy);

} // namespace NS_Utilities
