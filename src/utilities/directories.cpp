#include "utilities/directories.h"

#include <QDir>
#include <QStandardPaths>

void NS_Utilities::enumDirectory(QDir& directory, QStringList& files, bool recursive)
{
    directory.setFilter(QDir::Dirs | QDir::Files | QDir::NoSymLinks | QDir::NoDotAndDotDot);
    for (const QFileInfo& entry : directory.entryInfoList()) {
        if (entry.isFile()) {
            files.append(entry.absoluteFilePath());
        } else if (recursive && entry.isDir()) {
            QDir subfolder(entry.absoluteFilePath());
            enumDirectory(subfolder, files, recursive);
        }
    }
}

QString NS_Utilities::documentsFolder()
{
    const QString documents = QStandardPaths::writableLocation(QStandardPaths::DocumentsLocation);
    return !documents.isEmpty() && QDir(documents).exists() ? documents : QDir::homePath();
}
