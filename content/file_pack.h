#pragma once

#include <string>

#include "content_service/data.h"

// Files one behind the other, in the order in which they are to be registered. Each has its path, which a zero byte
// ends, its size (32 bits, most significant byte first) and its bytes.
class FilePack {
public:
    void add(const std::string& path, const ContSrv::Data& contents);
    [[nodiscard]] bool write(const char* path) const { return writeFile(path, m_bytes); }

    [[nodiscard]] static bool writeFile(const char* path, const ContSrv::Data& contents);

private:
    ContSrv::Data m_bytes;
};
