#include "console/frame/editor_memory.h"

HRESULT EditorMemory::getMultiData(QByteArray*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::setMultiData(const QByteArray&)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::getMultiPartData(QByteArray*, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::setMultiPartData(const QByteArray&, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::getPartVoiceParams(QByteArray*, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::setPartVoiceParams(const QByteArray&, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::getArpeggioData(QByteArray*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::setArpeggioData(const QByteArray&)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::getArpeggioPartData(QByteArray*, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::setArpeggioPartData(const QByteArray&, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::getArpeggioPartData2(QByteArray*, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::setArpeggioPartData2(const QByteArray&, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::getPartVoiceData(QByteArray*, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::setPartVoiceData(const QByteArray&, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::readContentData(QByteArray*, int, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::writeContentData(const char*, const QByteArray&, int, int)
{
    return E_NOTIMPL;
}
