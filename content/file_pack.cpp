#include "file_pack.h"

#include "content_service/file.h"

void FilePack::add(const std::string& path, const ContSrv::Data& contents)
{
    const unsigned size = contents.getSize();
    m_bytes.writeBytes(path.c_str(), path.size() + 1);
    m_bytes.write(&size, 1);
    m_bytes.write(contents.getPayload(), size);
}

bool FilePack::writeFile(const char* path, const ContSrv::Data& contents)
{
    ContSrv::File file(path, ContSrv::OpenMode_Write);
    return file.write(contents.getPayload(), contents.getSize()) == contents.getSize()
           && file.close() == ContSrv::ContSrvResult_Success;
}
