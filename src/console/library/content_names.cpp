#include "cma/job_tools/job_tools.h"
#include "cma/models/voice_banks.h"
#include "console/assistants/vocabulary.h"
#include "console/foundation/wait_cursor.h"
#include "console/frame/editor_memory.h"
#include "content_service/file.h"

namespace {

constexpr unsigned lastPresetNumber = 8191; // of arpeggios and waveforms; the user's follow
constexpr unsigned multisInBank = 128;
constexpr const char* favoriteFile = "/UserTemplate/contents/current/favorite.fvt";

HRESULT giveName(const char* word, QString* name)
{
    if (!word || !name)
        return E_FAIL;
    *name = word;
    return S_OK;
}

HRESULT giveName(bool found, const std::string& text, QString* name)
{
    if (!found || !name)
        return E_FAIL;
    *name = QString::fromStdString(text).trimmed();
    return S_OK;
}

void fill(const ContentNames& contents, ZebIMemAPI::TNames& names)
{
    for (const auto& [number, name] : contents)
        names[number] = QString::fromStdString(name).trimmed();
}

bool isVoiceBank(int index)
{
    return index >= 0 && index < vocabulary::voiceBankSum;
}

unsigned voiceNumber(int bankIndex, int program)
{
    return CMA::JobTools::getVoiceContentNumber(bankIndex, static_cast<unsigned char>(program));
}

} // namespace

ByteImage EditorMemory::readFavoriteFile()
{
    return readWholeFile(m_rootPath.toStdString() + favoriteFile);
}

void EditorMemory::writeFavoriteFile(const ByteImage& bytes)
{
    const std::lock_guard lock(*mutex());
    const std::string path = m_rootPath.toStdString() + favoriteFile;
    if (bytes.empty())
        ContSrv::File::remove(path.c_str());
    else
        registerEmbeddedFile(path, bytes.data(), static_cast<unsigned>(bytes.size()), false);
    assistant()->reloadContentConfiguration();
}

HRESULT EditorMemory::bankIndexFromBankSelect(int msb, int lsb, int* index)
{
    const bool isByte = (msb & ~0x7F) == 0 && (lsb & ~0x7F) == 0;
    const std::optional<unsigned> bank =
        isByte ? CMA::findVoiceBank(static_cast<unsigned char>(msb), static_cast<unsigned char>(lsb), true)
               : std::nullopt;
    if (!bank || !index)
        return E_FAIL;
    *index = static_cast<int>(*bank);
    return S_OK;
}

HRESULT EditorMemory::bankSelectFromBankIndex(int index, int* msb, int* lsb)
{
    if (!isVoiceBank(index) || !msb || !lsb)
        return E_FAIL;
    *msb = CMA::voiceBankSelTable[index].msb;
    *lsb = CMA::voiceBankSelTable[index].lsb;
    return S_OK;
}

HRESULT EditorMemory::bankName(int index, QString* name)
{
    return giveName(vocabulary::voiceBank(index), name);
}

HRESULT EditorMemory::bankShortName(int index, QString* name)
{
    return giveName(vocabulary::voiceBankShort(index), name);
}

HRESULT EditorMemory::partVoiceDisplayString(int part, QString* text)
{
    if (!ZebAssistant::isPart(part) || !text)
        return E_FAIL;
    constexpr ValueAddress name{"kVoiceCommon/kName"};
    return MAPI_getStringParam(name.element, name.parameter, static_cast<short>(part), *text);
}

HRESULT EditorMemory::voiceName(int bankIndex, int program, QString* name)
{
    const std::lock_guard lock(*mutex());
    std::string text;
    return giveName(isVoiceBank(bankIndex) && assistant()->voiceName(voiceNumber(bankIndex, program), text), text,
                    name);
}

HRESULT EditorMemory::voiceList(TBankedNames* list)
{
    const std::lock_guard lock(*mutex());
    list->clear();
    ContentNames voices;
    assistant()->voiceList(voices);
    for (const auto& [number, name] : voices) {
        int bank = 0;
        if (bankIndexFromBankSelect(number >> 16 & 0xFF, number >> 8 & 0xFF, &bank) != S_OK
            || (isVoiceMode() && bank == int(CMA::mixingVoiceBank)))
            continue;
        (*list)[bank][number & 0xFF] = QString::fromStdString(name).trimmed();
    }
    return S_OK;
}

HRESULT EditorMemory::voiceInformation(int bankIndex, int program, bool* firstFavorite, bool* secondFavorite)
{
    if (!isVoiceBank(bankIndex) || !firstFavorite || !secondFavorite)
        return E_FAIL;
    const std::lock_guard lock(*mutex());
    return assistant()->voiceInformation(voiceNumber(bankIndex, program), *firstFavorite, *secondFavorite) ? S_OK
                                                                                                           : E_FAIL;
}

HRESULT EditorMemory::setVoiceFavorite(int bankIndex, int program, bool first, bool second)
{
    if (!CMA::isVoice(bankIndex, program))
        return E_FAIL;
    {
        const std::lock_guard lock(*mutex());
        if (!assistant()->setVoiceFavorite(voiceNumber(bankIndex, program), first, second))
            return E_FAIL;
    }
    userVoicesChanged(bankIndex);
    return S_OK;
}

HRESULT EditorMemory::clearAllFavorites()
{
    const WaitCursor cursor;
    {
        const std::lock_guard lock(*mutex());
        assistant()->clearAllFavorites(!isOutputSuspended());
    }
    userVoicesChanged(0); // or any other bank with marks
    return S_OK;
}

HRESULT EditorMemory::voiceMainCategoryName(int index, QString* name)
{
    if (giveName(vocabulary::voiceMainCategory(index), name) == S_OK)
        return S_OK;
    giveName("No Assign", name);
    return E_FAIL;
}

HRESULT EditorMemory::voiceSubCategoryName(int main, int sub, QString* name)
{
    if (giveName(vocabulary::voiceSubCategory(main, sub), name) == S_OK)
        return S_OK;
    giveName("No Assign", name);
    return E_FAIL;
}

HRESULT EditorMemory::voiceMainCategoryShortName(int index, QString* name)
{
    return giveName(vocabulary::voiceMainCategoryShort(index), name);
}

HRESULT EditorMemory::arpeggioBankName(int index, QString* name)
{
    return giveName(vocabulary::arpeggioBank(index), name);
}

HRESULT EditorMemory::arpeggioName(int number, QString* name)
{
    const std::lock_guard lock(*mutex());
    std::string text;
    return giveName(assistant()->arpeggioName(number, text), text, name);
}

HRESULT EditorMemory::arpeggioList(TNames* list)
{
    const std::lock_guard lock(*mutex());
    list->clear();
    ContentNames arpeggios;
    assistant()->arpeggioList(arpeggios);
    fill(arpeggios, *list);
    return S_OK;
}

HRESULT EditorMemory::arpeggioMainCategoryName(int index, QString* name)
{
    return giveName(vocabulary::arpeggioMainCategory(index), name);
}

HRESULT EditorMemory::arpeggioSubCategoryName(int index, QString* name)
{
    return giveName(vocabulary::arpeggioSubCategory(index), name);
}

HRESULT EditorMemory::waveBankName(int index, QString* name)
{
    return giveName(vocabulary::waveBank(index), name);
}

HRESULT EditorMemory::waveName(int bank, int number, QString* name)
{
    const std::lock_guard lock(*mutex());
    std::string text;
    return giveName(vocabulary::waveBank(bank) && assistant()->waveName(bank, number, text), text, name);
}

HRESULT EditorMemory::waveList(TBankedNames* list)
{
    const std::lock_guard lock(*mutex());
    list->clear();
    ContentNames waves;
    assistant()->waveList(waves);
    for (const auto& [number, name] : waves) {
        const unsigned bank = number > lastPresetNumber;
        (*list)[bank][number - bank * (lastPresetNumber + 1)] = QString::fromStdString(name).trimmed();
    }
    return S_OK;
}

HRESULT EditorMemory::waveCategoryName(int index, QString* name)
{
    return giveName(vocabulary::waveCategory(index), name);
}

HRESULT EditorMemory::multiBankName(int index, QString* name)
{
    return giveName(vocabulary::multiBank(index), name);
}

HRESULT EditorMemory::multiList(TBankedNames* list)
{
    const std::lock_guard lock(*mutex());
    list->clear();
    ContentNames multis;
    assistant()->multiList(multis);
    for (const auto& [number, name] : multis) {
        const unsigned bank = std::min(number / multisInBank, 2u);
        (*list)[bank][number - bank * multisInBank] = QString::fromStdString(name).trimmed();
    }
    return S_OK;
}

HRESULT EditorMemory::phraseName(int number, QString* name)
{
    return giveName(vocabulary::phrase(number), name);
}

HRESULT EditorMemory::phraseList(TNames* list)
{
    list->clear();
    for (int number = 1; number <= vocabulary::phraseSum; ++number)
        (*list)[number] = vocabulary::phrase(number);
    return S_OK;
}

HRESULT EditorMemory::phraseCategoryName(int index, QString* name)
{
    return giveName(vocabulary::phraseCategory(index), name);
}

HRESULT EditorMemory::initTemplateList(TNames* list)
{
    const std::lock_guard lock(*mutex());
    list->clear();
    ContentNames templates;
    assistant()->initTemplateList(templates);
    fill(templates, *list);
    return S_OK;
}

bool EditorMemory::isDrumBank(int index)
{
    return CMA::isDrumBank(index);
}

bool EditorMemory::isDrumVoice(const QByteArray& contentData)
{
    const std::lock_guard lock(*mutex());
    return assistant()->isDrumVoice(ByteImage(contentData.begin(), contentData.end()));
}

bool EditorMemory::isUserBank(int index)
{
    return CMA::isUserBank(index);
}
