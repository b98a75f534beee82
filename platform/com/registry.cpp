/*
 * Maps registry keys to groups of an INI file; each call opens its own QSettings object and, after
 * a change, syncs it to learn whether the file took it.
 */
#include "com/registry.h"

#include <QSettings>

namespace {

struct RegistryFile : QSettings {
    RegistryFile() : QSettings(IniFormat, UserScope, QStringLiteral("DREVAN"), QStringLiteral("Registry")) {}

    bool written()
    {
        // setValue() and remove() change only memory; status() tells of a failed write after this.
        sync();
        return status() == NoError;
    }
};

QString path(QString key)
{
    return key.replace('\\', '/');
}

QString path(const QString& key, const QString& name)
{
    return path(key) + '/' + (name.isEmpty() ? QStringLiteral("@") : name);
}

} // namespace

bool Registry::writeValue(const QString& key, const QString& name, const QVariant& value)
{
    RegistryFile file;
    file.setValue(path(key, name), value);
    return file.written();
}

QVariant Registry::value(const QString& key, const QString& name)
{
    return RegistryFile().value(path(key, name));
}

bool Registry::removeKey(const QString& key)
{
    RegistryFile file;
    file.beginGroup(path(key));
    if (file.allKeys().isEmpty())
        return false;
    // An empty name removes the whole current group.
    file.remove(QString());
    return file.written();
}
