#pragma once

#include "com/api.h"

class QWidget;

namespace NS_Utilities {

// Deletes the widget if the system has too many windows, and returns null. Tells the user, except if "silent" is set.
// Call it for each new editor window.
KV_API QWidget* checkForSystemLimit(QWidget* widget, const char* title, bool silent);

// Counts the widget and all widgets in it. Null: all widgets of the program.
KV_API int numberOfWidgets(QWidget* widget);

// Covers a window with a faded picture of itself, or uncovers it.
//   disable, keep:     cover it          enable, keep:     uncover it
//   disable, destroy:  delete it later   enable, destroy:  drop the cover and show the window
KV_API void hideShowWidgets(bool disable, QWidget* widget, bool destroy);

} // namespace NS_Utilities
