#pragma once

#include <QStringList>

#include "com/api.h"

// Asks people before sounds are replaced that may be nowhere else. The answers are theirs.
namespace Questions {

KV_API bool mayReplaceVoices(const QStringList& ofEditor, const QStringList& ofDevice);
KV_API bool mayReplacePartVoice(int part);
// What has become of the copy "Before Start" is told, too: why it isn't there, or nothing when it is.
KV_API bool mayReplaceOwn(const QStringList& own, const QString& faultOfCopy, const QString& howToKeep = {});

} // namespace Questions
