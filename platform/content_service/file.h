#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>

#include "com/api.h"
#include "content_service/content_types.h"

class QByteArray;
class QIODevice;

namespace ContSrv {

// A file in memory or on the disk. Closing it replaces the old contents as a whole, and makes missing folders. After a
// failure, the old contents stay.
//
// Files in memory belong to the editor instances of this process. A top folder ("/CORDA-UNIT KV1") is in memory as soon
// as a file is registered there, or a content server uses it. From then on, all its files are in memory. This can't
// happen to a folder that exists on the disk.
class KV_API File {
public:
    explicit File(const char* path, unsigned int openMode, unsigned int = 0);
    File(const File&) = delete;
    File& operator=(const File&) = delete;
    virtual ~File();

    bool isOpen() const { return m_device != nullptr; }
    const std::string& getPath() const { return m_path; }
    unsigned int getOpenMode() const { return m_openMode; }
    // The result of the last operation.
    _ContSrvResult getResult() const { return m_result; }

    // -1: the file is not open.
    int getSize();
    int getPosition() const;
    // Origin 0 is the start, 1 the current position, 2 the end.
    _ContSrvResult seek(int offset, int origin = 0);
    // Return how many bytes they moved.
    unsigned int read(unsigned char* bytes, unsigned int count);
    unsigned int write(const unsigned char* bytes, unsigned int count);
    _ContSrvResult close();
    // Whether new contents have been stored.
    bool isStored() const { return m_stored; }

    // Put a file into the memory, where it replaces an existing one. A fixed file can't be written.
    static _ContSrvResult setFixedFile(const char* path, const unsigned char* bytes, unsigned int size);
    static _ContSrvResult setFile(const char* path, const unsigned char* bytes, unsigned int size);
    // Puts a file into the memory without copying its bytes, which must stay where they are as long as the program
    // runs.
    static _ContSrvResult setBuiltInFile(const char* path, std::span<const unsigned char> bytes, bool fixed);
    // Removes one file, fixed ones too. A path that ends in "/*" removes everything below that folder of
    // the memory, never anything on the disk.
    static _ContSrvResult remove(const char* path);
    static bool exists(const char* path);
    // Returns a number that grows with each change of a file in the memory.
    static std::uint64_t changesInMemory();

protected:
    QIODevice* getDevice() { return m_device.get(); }
    // Replaces the file's contents at once.
    _ContSrvResult store(const QByteArray& bytes);

private:
    std::string m_path;
    unsigned int m_openMode;
    _ContSrvResult m_result = ContSrvResult_Success;
    std::unique_ptr<QIODevice> m_device;
    bool m_changed = false;
    bool m_stored = false;
};

} // namespace ContSrv
