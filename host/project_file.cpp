#include "host/project_file.h"

#include <QDataStream>
#include <QDir>
#include <QStandardPaths>

#include "utilities/file_replacement.h"

namespace {

constexpr quint32 mark = 0x4B565052; // "KVPR"
constexpr quint32 version = 3;       // version 1 has neither the document's path nor its hash, version 2 has no hash

// This text stands behind the document's hash if hasOtherMulti is set. So older versions of the program can read the
// project, too.
constexpr QByteArrayView otherMultiMark = "other multi";

} // namespace

QString projectPath()
{
    const QString folder =
        QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation) + "/corda-unit-kv-editor";
    QDir().mkpath(folder);
    return folder + "/session.project";
}

std::optional<Project> readProject(const QString& path, QString& error)
{
    QFile file(path);
    if (!file.open(QIODevice::ReadOnly)) {
        error = file.errorString() + '.';
        return std::nullopt;
    }
    QDataStream stream(&file);
    quint32 foundMark = 0;
    quint32 foundVersion = 0;
    stream >> foundMark >> foundVersion;
    if (foundMark != mark || foundVersion > version) {
        error = foundMark != mark ? "It is no project of this program." : "It was written by a newer version.";
        return std::nullopt;
    }
    Project project;
    stream >> project.editor >> project.windows >> project.isUnsaved;
    if (foundVersion > 1)
        stream >> project.document;
    if (foundVersion > 2)
        stream >> project.documentHash;
    if (!stream.atEnd()) { // Older versions end here, or after hashes that are no longer used.
        QByteArray olderHashes;
        stream >> olderHashes;
    }
    if (!stream.atEnd())
        stream >> project.savedContent;
    project.hasOtherMulti = project.documentHash.endsWith(otherMultiMark);
    if (project.hasOtherMulti)
        project.documentHash.chop(otherMultiMark.size());
    if (stream.status() != QDataStream::Ok) {
        error = "The file is damaged.";
        return std::nullopt;
    }
    return project;
}

bool writeProject(const QString& path, const Project& project, QString& error)
{
    QByteArray content;
    QDataStream stream(&content, QIODevice::WriteOnly);
    QByteArray documentHash = project.documentHash;
    if (project.hasOtherMulti)
        documentHash += otherMultiMark;
    stream << mark << version << project.editor << project.windows << project.isUnsaved << project.document
           << documentHash << QByteArray() << project.savedContent;
    NS_Utilities::FileReplacement file(path);
    if (file.open() && file.commit(content))
        return true;
    error = file.errorString() + '.';
    return false;
}
