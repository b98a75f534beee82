#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include <QByteArray>

// The files in the memory of this process, by their full paths. Safe to use from every thread.
namespace ContSrv::MemoryFiles {

// Whether the path lies in a folder that was claimed for the memory.
bool owns(const std::string& path);
// Claims the top folder of the path for the memory. False: the folder exists on the disk.
bool claim(const std::string& path);
// Registers a file, and claims its top folder. False: the folder exists on the disk.
bool add(const std::string& path, const QByteArray& bytes, bool fixed);
std::optional<QByteArray> find(const std::string& path);
bool isFixed(const std::string& path);
// Replaces the contents or makes a new file. False: the file is fixed.
bool write(const std::string& path, const QByteArray& bytes);
// Removes one file or, for a path that ends in "/*", all below that folder. False: there was nothing to remove.
bool remove(const std::string& path);
std::uint64_t changes();

} // namespace ContSrv::MemoryFiles
