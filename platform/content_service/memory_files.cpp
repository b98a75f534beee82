#include "content_service/memory_files.h"

#include <map>
#include <mutex>
#include <set>

#include <QFileInfo>

namespace ContSrv::MemoryFiles {

namespace {

struct StoredFile {
    QByteArray bytes;
    bool fixed;
};

struct Store {
    std::mutex mutex;
    std::set<std::string> topFolders;
    std::map<std::string, StoredFile> files;
    std::uint64_t changes = 0;
};

Store& store()
{
    static Store theStore;
    return theStore;
}

// "/CORDA-UNIT KV1/" of "/CORDA-UNIT KV1/Preset/contents/voice.cfg", empty for a path without a folder.
std::string topFolder(const std::string& path)
{
    const auto end = path.find('/', 1);
    return end == std::string::npos || path[0] != '/' ? std::string() : path.substr(0, end + 1);
}

} // namespace

bool owns(const std::string& path)
{
    const std::lock_guard lock(store().mutex);
    return store().topFolders.contains(topFolder(path));
}

bool claim(const std::string& path)
{
    const std::string folder = topFolder(path);
    const std::lock_guard lock(store().mutex);
    if (store().topFolders.contains(folder))
        return true;
    if (folder.empty() || QFileInfo::exists(QString::fromStdString(folder)))
        return false;
    store().topFolders.insert(folder);
    return true;
}

bool add(const std::string& path, const QByteArray& bytes, bool fixed)
{
    if (!claim(path))
        return false;
    const std::lock_guard lock(store().mutex);
    store().files.insert_or_assign(path, StoredFile{bytes, fixed});
    ++store().changes;
    return true;
}

std::optional<QByteArray> find(const std::string& path)
{
    const std::lock_guard lock(store().mutex);
    const auto file = store().files.find(path);
    return file == store().files.end() ? std::nullopt : std::optional(file->second.bytes);
}

bool isFixed(const std::string& path)
{
    const std::lock_guard lock(store().mutex);
    const auto file = store().files.find(path);
    return file != store().files.end() && file->second.fixed;
}

bool write(const std::string& path, const QByteArray& bytes)
{
    const std::lock_guard lock(store().mutex);
    const auto [file, added] = store().files.try_emplace(path, StoredFile{bytes, false});
    if (file->second.fixed)
        return false;
    file->second.bytes = bytes;
    ++store().changes;
    return true;
}

bool remove(const std::string& path)
{
    const std::lock_guard lock(store().mutex);
    ++store().changes;
    auto& files = store().files;
    if (!path.ends_with("/*"))
        return files.erase(path) > 0;

    const std::string folder = path.substr(0, path.size() - 1);
    const auto first = files.lower_bound(folder);
    auto last = first;
    while (last != files.end() && last->first.starts_with(folder))
        ++last;
    const bool found = first != last;
    files.erase(first, last);
    return found;
}

std::uint64_t changes()
{
    const std::lock_guard lock(store().mutex);
    return store().changes;
}

} // namespace ContSrv::MemoryFiles
