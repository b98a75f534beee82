#include "console/frame/editor_memory.h"

ByteImage EditorMemory::readFavoriteFile()
{
    return {};
}

void EditorMemory::writeFavoriteFile(const ByteImage&) {}

HRESULT EditorMemory::bankIndexFromBankSelect(int, int, int*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::bankSelectFromBankIndex(int, int*, int*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::bankName(int, QString*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::bankShortName(int, QString*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::partVoiceDisplayString(int, QString*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::voiceName(int, int, QString*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::voiceList(TBankedNames*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::voiceInformation(int, int, bool*, bool*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::setVoiceFavorite(int, int, bool, bool)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::clearAllFavorites()
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::voiceMainCategoryName(int, QString*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::voiceSubCategoryName(int, int, QString*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::voiceMainCategoryShortName(int, QString*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::arpeggioBankName(int, QString*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::arpeggioName(int, QString*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::arpeggioList(TNames*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::arpeggioMainCategoryName(int, QString*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::arpeggioSubCategoryName(int, QString*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::waveBankName(int, QString*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::waveName(int, int, QString*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::waveList(TBankedNames*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::waveCategoryName(int, QString*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::multiBankName(int, QString*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::multiList(TBankedNames*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::phraseName(int, QString*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::phraseList(TNames*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::phraseCategoryName(int, QString*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::initTemplateList(TNames*)
{
    return E_NOTIMPL;
}

bool EditorMemory::isDrumBank(int)
{
    return false;
}

bool EditorMemory::isUserBank(int)
{
    return false;
}
