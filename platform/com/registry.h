#pragma once

#include <QString>
#include <QVariant>

#include "com/api.h"

// The system's registry, kept as a settings file of the user. A key is a path such as
// "HKEY_CLASSES_ROOT\CLSID\{...}"; it holds named values, and a default one whose name is empty.
namespace Registry {

KV_API bool writeValue(const QString& key, const QString& name, const QVariant& value);
KV_API QVariant value(const QString& key, const QString& name);

// Removes the key and everything below it. False: there is no such key, or the file can't be written.
KV_API bool removeKey(const QString& key);

} // namespace Registry
