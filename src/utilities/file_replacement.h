#pragma once

#include <QFile>

#include "com/api.h"

namespace NS_Utilities {

// Puts a new file into the place of an old one, which stays until the new one is complete. Unlike QSaveFile it sees a
// disk become full at the last bytes, has the system's reason for every failure, and leaves all of a name's length to
// the file.
class KV_API FileReplacement {
public:
    explicit FileReplacement(const QString& path);
    ~FileReplacement();
    FileReplacement(const FileReplacement&) = delete;
    FileReplacement& operator=(const FileReplacement&) = delete;

    bool open();
    bool commit(const QByteArray& content); // once, after open()
    QString errorString() const { return m_error; }

private:
    bool write(const QByteArray& content);

    QString m_path;
    QFile m_newFile;
    QString m_error;
};

} // namespace NS_Utilities
