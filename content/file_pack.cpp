#include "file_pack.h"

#include "content_service/file.h"

void FilePack::add(const std::string& path, const ContSrv::Data& contents)
{
    const unsigned size = contents.getSize();
    m_list.writeBytes(path.c_str(), path.size() + 1);
    m_list.write(&size, 1);
    m_contents.write(contents.getPayload(), size);
}

bool FilePack::write(const char* path) const
{
    ContSrv::Data whole;
    whole.write(m_list.getPayload(), m_list.getSize());
    whole.writeBytes("", 1);
    whole.write(m_contents.getPayload(), m_contents.getSize());
    return writeFile(path, whole);
}

bool FilePack::writeFile(const char* path, const ContSrv::Data& contents)
{
    ContSrv::File file(path, ContSrv::OpenMode_Write);
    return file.write(contents.getPayload(), contents.getSize()) == contents.getSize()
           && file.close() == ContSrv::ContSrvResult_Success;
}
