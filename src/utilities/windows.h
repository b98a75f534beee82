#pragma once

#include "com/api.h"

class QWidget;

namespace NS_Utilities {

// Call it for a new editor window. If the system has too many windows, it deletes this one, tells the user unless
// "silent" is set, and returns null.
KV_API QWidget* checkForSystemLimit(QWidget* widget, const char* title, bool silent);

// Counts the widget and all widgets in it. Null: all widgets of the program.
KV_API int numberOfWidgets(QWidget* widget);

// Covers a window with a faded picture of itself, or uncovers it.
//   disable, keep:     cover it          enable, keep:     uncover it
//   disable, destroy:  delete it later   enable, destroy:  drop the cover and show the window
KV_API void hideShowWidgets(bool disable, QWidget* widget, bool destroy);

} // namespace NS_Utilities
