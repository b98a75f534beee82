#include "utilities/file_replacement.h"

#include <cstdio>

#include <QCryptographicHash>
#include <QFileInfo>

#include <unistd.h>

using namespace NS_Utilities;

namespace {

QString behindLinks(const QString& path)
{
    const QString target = QFileInfo(path).canonicalFilePath();
    return target.isEmpty() ? path : target; // The file doesn't exist yet.
}

// The hidden name is always the same, so that the next save replaces what a killed program has left. It is a hash,
// since the file's own name may already have the greatest length.
QString hiddenNameBeside(const QString& path)
{
    const QFileInfo file(path);
    const QByteArray hash = QCryptographicHash::hash(file.fileName().toUtf8(), QCryptographicHash::Sha1);
    return file.path() + "/." + hash.toHex();
}

} // namespace

FileReplacement::FileReplacement(const QString& path) : m_path(behindLinks(path)), m_newFile(hiddenNameBeside(m_path))
{
}

FileReplacement::~FileReplacement()
{
    if (m_newFile.isOpen())
        m_newFile.remove();
}

bool FileReplacement::open()
{
    m_newFile.remove();
    QFile old(m_path); // The old file may be protected, even if its folder isn't.
    if (old.exists() && !old.open(QIODevice::ReadWrite | QIODevice::ExistingOnly))
        m_error = old.errorString();
    // Without a buffer, errors of the disk are known before the old file is replaced.
    else if (!m_newFile.open(QIODevice::WriteOnly | QIODevice::NewOnly | QIODevice::Unbuffered))
        m_error = m_newFile.errorString();
    return m_error.isEmpty();
}

bool FileReplacement::write(const QByteArray& content)
{
    // A disk that becomes full takes a part of the bytes. Only the next call fails and gives the reason.
    for (qint64 written = 0; written < content.size();) {
        const qint64 count = m_newFile.write(content.constData() + written, content.size() - written);
        if (count <= 0) {
            m_error = m_newFile.errorString();
            return false;
        }
        written += count;
    }
    return true;
}

bool FileReplacement::commit(const QByteArray& content)
{
    if (!write(content))
        return false;
    if (QFile::exists(m_path))
        m_newFile.setPermissions(QFile::permissions(m_path));
    if (fsync(m_newFile.handle()) != 0
        || std::rename(QFile::encodeName(m_newFile.fileName()), QFile::encodeName(m_path)) != 0) {
        m_error = qt_error_string();
        return false;
    }
    m_newFile.close();
    return true;
}
