#pragma once

#include <string>

#include "content_service/file.h"

// A folder that is only in memory, like the editor's own contents. Its files are deleted with it.
class MemoryFolder {
public:
    explicit MemoryFolder(const std::string& path) : m_path(path + '/')
    {
        ContSrv::File::setFile(m_path.c_str(), nullptr, 0);
    }
    ~MemoryFolder() { ContSrv::File::remove((m_path + '*').c_str()); }
    MemoryFolder(const MemoryFolder&) = delete;
    MemoryFolder& operator=(const MemoryFolder&) = delete;

private:
    const std::string m_path;
};
