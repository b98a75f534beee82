#pragma once

#include <QStringList>

#include "com/api.h"

class QDir;

namespace NS_Utilities {

// Adds the paths of a folder's files, of its sub-folders' too when recursive. Links are left out.
KV_API void enumDirectory(QDir& directory, QStringList& files, bool recursive);

// Where people's documents lie at first: in their Documents folder, or at home where there is none.
KV_API QString documentsFolder();

} // namespace NS_Utilities
