#pragma once

#include <QStringList>

#include "com/api.h"

class QDir;

namespace NS_Utilities {

// Adds the paths of a folder's files, of its sub-folders' too when recursive. Links are left out.
KV_API void enumDirectory(QDir& directory, QStringList& files, bool recursive);

// The first folder for documents: the user's Documents folder, or the home folder if there is none.
KV_API QString documentsFolder();

} // namespace NS_Utilities
