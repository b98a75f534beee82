#pragma once

#include <QFile>

#include "com/api.h"

namespace NS_Utilities {

// Replaces a file. The old one stays until the new one is complete. Unlike QSaveFile, it notices a disk that becomes
// full at the last bytes, gives the system's reason for every failure, and also works with names of the greatest
// length.
class KV_API FileReplacement {
public:
    explicit FileReplacement(const QString& path);
    ~FileReplacement();
    FileReplacement(const FileReplacement&) = delete;
    FileReplacement& operator=(const FileReplacement&) = delete;

    bool open();
    bool commit(const QByteArray& content); // Call it once, after open().
    QString errorString() const { return m_error; }

private:
    bool write(const QByteArray& content);

    QString m_path;
    QFile m_newFile;
    QString m_error;
};

} // namespace NS_Utilities
