#pragma once

#include <string>
#include <vector>

#include "content_service/data.h"

// Files in the order in which they are registered. The pack begins with a list: for each file its path, which a zero
// byte ends, and its size (32 bits, most significant byte first). An empty path ends the list. The contents of all
// files follow, so the list can be read without them.
class FilePack {
public:
    struct File {
        std::string path;
        ContSrv::Data contents;
    };

    void add(const std::string& path, const ContSrv::Data& contents) { m_files.push_back({path, contents}); }
    [[nodiscard]] const std::vector<File>& getAll() const { return m_files; }
    [[nodiscard]] bool write(const char* path) const;

    [[nodiscard]] static bool writeFile(const char* path, const ContSrv::Data& contents);

private:
    std::vector<File> m_files;
};
