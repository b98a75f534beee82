/*
 * Joins all files into one block of memory, list first, and writes it in a single call.
 */
#include "file_pack.h"

#include "content_service/file.h"

bool FilePack::write(const char* path) const
{
    ContSrv::Data whole;
    for (const File& file : m_files) {
        const unsigned size = file.contents.getSize();
        // The size plus one takes in the zero byte that ends the path.
        whole.writeBytes(file.path.c_str(), file.path.size() + 1);
        whole.write(&size, 1);
    }
    whole.writeBytes("", 1);
    for (const File& file : m_files)
        whole.write(file.contents.getPayload(), file.contents.getSize());
    return writeFile(path, whole);
}

bool FilePack::writeFile(const char* path, const ContSrv::Data& contents)
{
    ContSrv::File file(path, ContSrv::OpenMode_Write);
    // Success needs both a complete write and a successful close.
    return file.write(contents.getPayload(), contents.getSize()) == contents.getSize()
           && file.close() == ContSrv::ContSrvResult_Success;
}
