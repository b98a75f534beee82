#pragma once

#include "com/api.h"

class QWidget;

namespace NS_Utilities {

// Whether the user interface takes Japanese fonts. Set once, when the program starts.
KV_API bool isLanguageJp();
KV_API void setIsLanguageJp(bool japanese);

// Sets the pixel sizes of the program's own fonts, for each widget of the tree that has a font of its own.
KV_API void adjustFont(QWidget* widget);

} // namespace NS_Utilities
