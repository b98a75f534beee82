#pragma once

#include <QTemporaryDir>

// As long as it lives, the settings and documents of the real user are neither read nor changed.
class TemporaryHome {
public:
    TemporaryHome()
    {
        qputenv("HOME", m_folder.path().toLocal8Bit());
        qputenv("XDG_CONFIG_HOME", m_folder.filePath("config").toLocal8Bit());
        qputenv("XDG_DATA_HOME", m_folder.filePath("data").toLocal8Bit());
        qputenv("XDG_RUNTIME_DIR", m_folder.path().toLocal8Bit());
    }

private:
    const QTemporaryDir m_folder;
};
