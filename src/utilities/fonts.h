#pragma once

#include "com/api.h"

class QWidget;

namespace NS_Utilities {

// Whether the user interface takes Japanese fonts. Set once, when the program starts.
KV_API bool isLanguageJp();
KV_API void setIsLanguageJp(bool japanese);

// Gives the program's own fonts their pixel sizes, wherever a widget of the tree sets one itself.
KV_API void adjustFont(QWidget* widget);

} // namespace NS_Utilities
