#pragma once

#include <optional>
#include <string>

#include <QByteArray>

// The files that live in this process, by their full paths. Safe to use from every thread.
namespace ContSrv::MemoryFiles {

// True for every path below a folder that a registered file has claimed.
bool owns(const std::string& path);
// Claims the top folder of the path. False when the disk has such a folder.
bool claim(const std::string& path);
// Registers a file in its claimed top folder. False as for claim.
bool add(const std::string& path, const QByteArray& bytes, bool fixed);
std::optional<QByteArray> find(const std::string& path);
bool isFixed(const std::string& path);
// Replaces the contents or makes a new file. False for a fixed one.
bool write(const std::string& path, const QByteArray& bytes);
// As File::remove. False when there was nothing to remove.
bool remove(const std::string& path);

} // namespace ContSrv::MemoryFiles
