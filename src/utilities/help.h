#pragma once

#include <QString>

#include "com/api.h"

class QWidget;

namespace NS_Utilities {

// The file of the library that contains this address. Null: the program's file.
KV_API QString moduleLocation(const void* addressInside);

// Opens a document with the system's program for this type of file.
KV_API bool LaunchHelpSystem(const QString& path, QWidget* widget);

// Opens a document in a library's folder. If that fails, it tells the user.
KV_API void ShowHelpDocumentation(const QString& title, QWidget* parent, const QString& fileName,
                                  const void* addressInside);

} // namespace NS_Utilities
