#include "content_service/mem_file.h"

#include "content_service/data_file.h"

namespace ContSrv {

MemFile::MemFile(Data* data, unsigned int openMode) : m_data(data), m_openMode(openMode) {}

MemFile::MemFile(const char* path, unsigned int openMode)
    : m_loaded(DataFile(path, OpenMode_Read).openData()), m_openMode(openMode)
{
    if (!m_loaded) {
        m_loaded = std::make_unique<Data>();
        m_result = ContSrvResult_NotOpen;
    }
    m_data = m_loaded.get();
}

_ContSrvResult MemFile::seek(unsigned int position)
{
    return m_result = m_data->seekPayload(position) == 0 ? ContSrvResult_Success : ContSrvResult_SeekError;
}

_ContSrvResult MemFile::skip(unsigned int count)
{
    const bool inside = count <= getSize() - getPosition();
    return seek(inside ? getPosition() + count : ContentNumber_Void);
}

} // namespace ContSrv
