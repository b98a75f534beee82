#include "content_service/file.h"

#include <limits>

#include <QBuffer>
#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QSaveFile>

#include "content_service/memory_files.h"

namespace ContSrv {

namespace {

std::unique_ptr<QIODevice> openForReading(const std::string& path)
{
    if (path.empty())
        return nullptr;
    std::unique_ptr<QIODevice> device;
    if (!MemoryFiles::owns(path)) {
        device = std::make_unique<QFile>(QString::fromStdString(path));
    } else if (const auto bytes = MemoryFiles::find(path)) {
        auto buffer = std::make_unique<QBuffer>();
        buffer->setData(*bytes);
        device = std::move(buffer);
    }
    return device && device->open(QIODevice::ReadOnly) ? std::move(device) : nullptr;
}

bool isWritable(const std::string& path)
{
    if (MemoryFiles::owns(path))
        return !MemoryFiles::isFixed(path);
    const QFileInfo file(QString::fromStdString(path));
    if (file.exists())
        return file.isFile() && file.isWritable();
    QFileInfo folder(file.path());
    while (!folder.exists() && folder.path() != folder.filePath())
        folder.setFile(folder.path());
    return folder.isDir() && folder.isWritable();
}

// Opens a buffer for writing. close() stores it.
std::unique_ptr<QIODevice> openForWriting(const std::string& path, bool keepContents)
{
    if (path.empty() || !isWritable(path))
        return nullptr;
    auto buffer = std::make_unique<QBuffer>();
    if (keepContents && File::exists(path.c_str())) {
        const auto present = openForReading(path);
        if (!present)
            return nullptr;
        buffer->setData(present->readAll());
    }
    buffer->open(QIODevice::ReadWrite);
    return buffer;
}

} // namespace

File::File(const char* path, unsigned int openMode, unsigned int)
    : m_path(path ? path : ""), m_openMode(openMode),
      m_device(openMode == OpenMode_Read ? openForReading(m_path)
                                         : openForWriting(m_path, openMode == OpenMode_ReadWrite))
{
    m_result = isOpen() ? ContSrvResult_Success : ContSrvResult_NotOpen;
}

File::~File()
{
    close();
}

int File::getSize()
{
    const qint64 size = isOpen() ? m_device->size() : -1;
    if (size < 0 || size > std::numeric_limits<int>::max()) {
        m_result = isOpen() ? ContSrvResult_FormatError : ContSrvResult_NotOpen;
        return -1;
    }
    m_result = ContSrvResult_Success;
    return static_cast<int>(size);
}

int File::getPosition() const
{
    return isOpen() ? static_cast<int>(m_device->pos()) : 0;
}

_ContSrvResult File::seek(int offset, int origin)
{
    if (!isOpen())
        return m_result = ContSrvResult_NotOpen;
    const qint64 base = origin == 0 ? 0 : origin == 1 ? m_device->pos() : m_device->size();
    const qint64 target = base + offset;
    const bool inside = target >= 0 && target <= m_device->size();
    return m_result = inside && m_device->seek(target) ? ContSrvResult_Success : ContSrvResult_FormatError;
}

unsigned int File::read(unsigned char* bytes, unsigned int count)
{
    if (!isOpen()) {
        m_result = ContSrvResult_NotOpen;
        return 0;
    }
    const qint64 moved = m_openMode == OpenMode_Write ? 0 : m_device->read(reinterpret_cast<char*>(bytes), count);
    m_result = moved == count ? ContSrvResult_Success : ContSrvResult_ReadError;
    return moved > 0 ? static_cast<unsigned int>(moved) : 0;
}

unsigned int File::write(const unsigned char* bytes, unsigned int count)
{
    if (!isOpen()) {
        m_result = ContSrvResult_NotOpen;
        return 0;
    }
    const qint64 moved = m_openMode == OpenMode_Read ? 0 : m_device->write(reinterpret_cast<const char*>(bytes), count);
    m_result = moved == count ? ContSrvResult_Success : ContSrvResult_WriteError;
    m_changed = m_changed || moved > 0;
    return moved > 0 ? static_cast<unsigned int>(moved) : 0;
}

_ContSrvResult File::store(const QByteArray& bytes)
{
    m_changed = false;
    bool done;
    if (MemoryFiles::owns(m_path)) {
        done = MemoryFiles::write(m_path, bytes);
    } else {
        QSaveFile file(QString::fromStdString(m_path));
        done = QDir().mkpath(QFileInfo(file.fileName()).path()) && file.open(QIODevice::WriteOnly)
               && file.write(bytes) == bytes.size()
               && file.flush() // commit() alone doesn't notice a disk that becomes full at the last bytes.
               && file.commit();
    }
    m_stored = m_stored || done;
    return m_result = done ? ContSrvResult_Success : ContSrvResult_WriteError;
}

_ContSrvResult File::close()
{
    if (!isOpen())
        return m_result = ContSrvResult_NotOpen;
    m_result = ContSrvResult_Success;
    if (m_changed)
        store(static_cast<QBuffer&>(*m_device).data());
    m_device.reset();
    return m_result;
}

_ContSrvResult File::setFixedFile(const char* path, const unsigned char* bytes, unsigned int size)
{
    const bool added = MemoryFiles::add(path, QByteArray(reinterpret_cast<const char*>(bytes), size), true);
    return added ? ContSrvResult_Success : ContSrvResult_WriteError;
}

_ContSrvResult File::setFile(const char* path, const unsigned char* bytes, unsigned int size)
{
    const bool added = MemoryFiles::add(path, QByteArray(reinterpret_cast<const char*>(bytes), size), false);
    return added ? ContSrvResult_Success : ContSrvResult_WriteError;
}

_ContSrvResult File::setBuiltInFile(const char* path, std::span<const unsigned char> bytes, bool fixed)
{
    const auto raw = QByteArray::fromRawData(reinterpret_cast<const char*>(bytes.data()), std::ssize(bytes));
    return MemoryFiles::add(path, raw, fixed) ? ContSrvResult_Success : ContSrvResult_WriteError;
}

_ContSrvResult File::remove(const char* path)
{
    const std::string name = path;
    if (MemoryFiles::owns(name) || name.ends_with("/*"))
        return MemoryFiles::remove(name) ? ContSrvResult_Success : ContSrvResult_NothingThere;
    if (!exists(path))
        return ContSrvResult_NothingThere;
    return QFile::remove(QString::fromStdString(name)) ? ContSrvResult_Success : ContSrvResult_RemoveError;
}

bool File::exists(const char* path)
{
    return MemoryFiles::owns(path) ? MemoryFiles::find(path).has_value()
                                   : QFileInfo(QString::fromStdString(path)).isFile();
}

std::uint64_t File::changesInMemory()
{
    return MemoryFiles::changes();
}

} // namespace ContSrv
