#include "utilities/file_replacement.h"

#include <cstdio>

#include <QFileInfo>
#include <QUuid>

#include <unistd.h>

using namespace NS_Utilities;

namespace {

QString behindLinks(const QString& path)
{
    const QString target = QFileInfo(path).canonicalFilePath();
    return target.isEmpty() ? path : target; // it is a new file
}

} // namespace

FileReplacement::FileReplacement(const QString& path)
    : m_path(behindLinks(path)),
      m_newFile(QFileInfo(m_path).path() + "/." + QUuid::createUuid().toString(QUuid::WithoutBraces))
{
}

FileReplacement::~FileReplacement()
{
    if (m_newFile.isOpen())
        m_newFile.remove();
}

bool FileReplacement::open()
{
    QFile old(m_path); // it may be protected while its folder is not
    if (old.exists() && !old.open(QIODevice::ReadWrite | QIODevice::ExistingOnly))
        m_error = old.errorString();
    // Without a buffer, since what is wrong with the disk must be known before the old file goes.
    else if (!m_newFile.open(QIODevice::WriteOnly | QIODevice::NewOnly | QIODevice::Unbuffered))
        m_error = m_newFile.errorString();
    return m_error.isEmpty();
}

bool FileReplacement::write(const QByteArray& content)
{
    // A disk that becomes full takes a part, and tells its reason when it gets the rest.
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
