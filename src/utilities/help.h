#pragma once

#include <QString>

#include "com/api.h"

class QWidget;

namespace NS_Utilities {

// The file of the library that an address lies in; of the program when it is null.
KV_API QString moduleLocation(const void* addressInside);

// Opens a document with the program that the system has for it.
KV_API bool LaunchHelpSystem(const QString& path, QWidget* widget);

// Opens a document that lies beside a library, or says that it cannot.
KV_API void ShowHelpDocumentation(const QString& title, QWidget* parent, const QString& fileName,
                                  const void* addressInside);

} // namespace NS_Utilities
