#include "content_service/data_file.h"

#include <memory>

#include <QByteArray>

namespace ContSrv {

Data* DataFile::openData()
{
    if (!isOpen())
        return nullptr;
    const int size = getOpenMode() == OpenMode_Write ? 0 : getSize();
    if (size < 0)
        return nullptr;

    auto data = std::make_unique<Data>(size);
    data->m_openMode = getOpenMode();
    if (size > 0) {
        data->setUsedSize(Data::HeaderSize + size);
        if (seek(0) != ContSrvResult_Success || read(data->getPayload(), size) != static_cast<unsigned int>(size))
            return nullptr;
    }
    return data.release();
}

_ContSrvResult DataFile::closeData(Data* data)
{
    const std::unique_ptr<Data> taken(data);
    if (!data || !isOpen())
        return ContSrvResult_NotOpen;
    if (getOpenMode() == OpenMode_Read)
        return ContSrvResult_Success;
    if (data->getSize() == 0)
        return ContSrvResult_NothingThere;
    return store(QByteArray(reinterpret_cast<const char*>(data->getPayload()), data->getSize()));
}

} // namespace ContSrv
