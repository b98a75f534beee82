#include <algorithm>
#include <memory>

#include "content_service/catalogs/content_library.h"
#include "content_service/data_file.h"

// The operations of ContentLibrary on mixing voices.
namespace ContSrv {

_ContSrvResult ContentLibrary::setCurrentMulti(_ContType type, unsigned int multi)
{
    const std::lock_guard lock(m_mutex);
    if (type != ContType_Multi || multi >= m_multiSum)
        return ContSrvResult_NothingThere;
    m_currentMulti = multi;
    return ContSrvResult_Success;
}

// The parts for the argument "voice": a part, a voice's content number, or all.
std::vector<unsigned int> ContentLibrary::getMixingParts(unsigned int multi, unsigned int voice) const
{
    if (multi >= m_multiSum)
        return {};
    if (voice == ContentNumber_All) {
        std::vector<unsigned int> parts(MixingVoicesPerMulti);
        for (unsigned int part = 0; part < MixingVoicesPerMulti; ++part)
            parts[part] = part;
        return parts;
    }
    const unsigned int part = voice % MixingVoicesPerMulti;
    if (voice == part || isMixingVoiceBank(voice) || voice == makeMixingVoiceNumber(multi, part))
        return {part};
    return {};
}

_ContSrvResult ContentLibrary::countMixingVoices(_ContType type, unsigned int multi, unsigned int& used,
                                                 unsigned int& maximum)
{
    if (type != ContType_Multi || (multi != ContentNumber_All && multi >= m_multiSum))
        return ContSrvResult_NothingThere;
    const std::lock_guard lock(m_mutex);
    const ContentKind& voices = *findContentKind(ContType_Voice);
    used = 0;
    for (const auto& [number, entry] : getUserCatalog(voices)) {
        const bool counts =
            multi == ContentNumber_All || number == makeMixingVoiceNumber(multi, number % MixingVoicesPerMulti);
        used += counts && isMixingVoiceNumber(number) && isStored(voices, number);
    }
    maximum = multi == ContentNumber_All ? m_mixingVoiceLimit : MixingVoicesPerMulti;
    return ContSrvResult_Success;
}

_ContSrvResult ContentLibrary::copyMixingVoices(unsigned int sourceMulti, unsigned int sourceVoice,
                                                unsigned int targetMulti, unsigned int targetVoice)
{
    const std::lock_guard lock(m_mutex);
    const auto sourceParts = getMixingParts(sourceMulti, sourceVoice);
    const auto targetParts = getMixingParts(targetMulti, targetVoice);
    if (sourceParts.empty() || sourceParts.size() != targetParts.size())
        return ContSrvResult_NothingThere;

    struct Copy {
        unsigned int target;
        std::string name;
        std::unique_ptr<Data> data;
    };
    std::vector<Copy> copies;
    const ContentKind& voices = *findContentKind(ContType_Voice);
    for (std::size_t i = 0; i < sourceParts.size(); ++i) {
        const unsigned int source = makeMixingVoiceNumber(sourceMulti, sourceParts[i]);
        _ContentInfo information;
        if (getInformation(ContType_Voice, source, information) != ContSrvResult_Success)
            continue;
        std::unique_ptr<Data> data(DataFile(getUserPath(voices, source).c_str(), OpenMode_Read).openData());
        if (!data)
            return ContSrvResult_ReadError;
        copies.push_back({makeMixingVoiceNumber(targetMulti, targetParts[i]), information.name, std::move(data)});
    }

    unsigned int used, maximum;
    countMixingVoices(ContType_Multi, ContentNumber_All, used, maximum);
    const auto replaced = std::ranges::count_if(
        targetParts, [&](unsigned int part) { return isStored(voices, makeMixingVoiceNumber(targetMulti, part)); });
    if (copies.size() > static_cast<std::size_t>(replaced) && used - replaced + copies.size() > maximum)
        return ContSrvResult_NoMixingVoiceSpace;

    for (Copy& copy : copies) {
        DataFile file(getUserPath(voices, copy.target).c_str(), OpenMode_Write);
        const _ContSrvResult result = file.closeData(copy.data.release());
        if (result != ContSrvResult_Success)
            return result;
        setName(ContType_Voice, copy.target, copy.name);
    }
    // Voices that the source doesn't have are removed from the target, or the target multi would still play them. This
    // comes last, so that they stay if the new ones can't be written.
    for (const unsigned int part : targetParts) {
        const unsigned int target = makeMixingVoiceNumber(targetMulti, part);
        const bool isLeftOver = sourceVoice == ContentNumber_All && !std::ranges::count(copies, target, &Copy::target);
        if (isLeftOver && remove(ContType_Voice, target) == ContSrvResult_RemoveError)
            return ContSrvResult_RemoveError;
    }
    return copies.empty() ? ContSrvResult_NothingThere : ContSrvResult_Success;
}

_ContSrvResult ContentLibrary::removeMixingVoices(_ContType type, unsigned int multi, unsigned int voice)
{
    if (type != ContType_Multi)
        return ContSrvResult_NothingThere;
    const std::lock_guard lock(m_mutex);
    _ContSrvResult result = ContSrvResult_NothingThere;
    for (const unsigned int part : getMixingParts(multi, voice)) {
        const _ContSrvResult removed = remove(ContType_Voice, makeMixingVoiceNumber(multi, part));
        if (removed != ContSrvResult_NothingThere && result != ContSrvResult_RemoveError)
            result = removed;
    }
    return result;
}

} // namespace ContSrv
