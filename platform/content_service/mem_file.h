#pragma once

#include <memory>

#include "content_service/data.h"

namespace ContSrv {

// Reads and writes the payload of a data buffer as a file. Positions count from the payload's start.
class KV_API MemFile {
public:
    // The caller owns the data. They must outlive the file.
    MemFile(Data* data, unsigned int openMode);
    // Loads the file at the path. Check getResult() afterwards.
    MemFile(const char* path, unsigned int openMode);
    MemFile(const MemFile&) = delete;
    MemFile& operator=(const MemFile&) = delete;
    virtual ~MemFile() = default;

    unsigned int getOpenMode() const { return m_openMode; }
    // The result of the last operation.
    _ContSrvResult getResult() const { return m_result; }
    Data* getData() { return m_data; }

    unsigned int getSize() const { return m_data->getSize(); }
    unsigned int getPosition() const { return m_data->getPayloadPosition(); }
    _ContSrvResult seek(unsigned int position);
    _ContSrvResult skip(unsigned int count);
    // Return how many values they moved. If these are fewer than asked for, getResult() has the reason.
    template <typename Value> unsigned int read(Value* values, unsigned int count)
    {
        const unsigned int moved = m_openMode == OpenMode_Write ? 0 : m_data->read(values, count);
        m_result = moved == count ? ContSrvResult_Success : ContSrvResult_ReadError;
        return moved;
    }
    template <typename Value> unsigned int write(const Value* values, unsigned int count)
    {
        const unsigned int moved = m_openMode == OpenMode_Read ? 0 : m_data->write(values, count);
        m_result = moved == count ? ContSrvResult_Success : ContSrvResult_WriteError;
        return moved;
    }

protected:
    void setResult(_ContSrvResult result) { m_result = result; }

private:
    std::unique_ptr<Data> m_loaded;
    Data* m_data;
    unsigned int m_openMode;
    _ContSrvResult m_result = ContSrvResult_Success;
};

} // namespace ContSrv
