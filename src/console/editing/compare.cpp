#include "console/frame/editor_memory.h"

HRESULT EditorMemory::resetCompareData()
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::resetPartCompareData(int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::setCompare(bool)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::setPartCompare(int, bool)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::cancelPartCompare(int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::getPartCompareData(int, QByteArray*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::setPartCompareData(int, const QByteArray&)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::getMultiCompareData(QByteArray*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::setMultiCompareData(const QByteArray&)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::getArpeggioCompareData(QByteArray*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::setArpeggioCompareData(const QByteArray&)
{
    return E_NOTIMPL;
}

bool EditorMemory::isVoiceMode()
{
    return false;
}

bool EditorMemory::hasCompareData()
{
    return false;
}

HRESULT EditorMemory::getCompareReferenceMulti(QByteArray*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::setCompareReferenceMulti(const QByteArray&)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::getCompareReferenceArpeggio(QByteArray*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::setCompareReferenceArpeggio(const QByteArray&)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::getCompareReferenceVoice(QByteArray*, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::setCompareReferenceVoice(const QByteArray&, int)
{
    return E_NOTIMPL;
}
