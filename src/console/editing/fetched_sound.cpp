#include <algorithm>

#include "console/frame/editor_memory.h"
#include "console/frame/output_pause.h"

// The device tells in one way that it plays another sound and that it has stored the one it plays. Which it was is seen
// when the sound has arrived.

namespace {

constexpr int partSum = 16;

} // namespace

// Before a voice is played that has been chosen there, or the end of the compare would bring the old one back.
void EditorMemory::endCompareOfVoice(int part)
{
    const OutputPause quietDevice(*this); // the windows send it the whole sound
    if (m_compare.mixingCompareOn)
        endCompare();
    else if (m_compare.comparedPart == part)
        cancelPartCompare(part);
}

void EditorMemory::beginFetch()
{
    const std::lock_guard lock(*mutex());
    CompareState::Heard heard{{}, isVoiceMode(), value("kEditFlag/kAll"), value("kEditFlag/kMulti")};
    takeImages(heard.images, isVoiceMode() ? 1 : partSum);
    m_compare.heardBeforeFetch = std::move(heard);
}

bool EditorMemory::endFetch(bool isWhole)
{
    const std::lock_guard lock(*mutex());
    const std::optional<CompareState::Heard> heard = std::exchange(m_compare.heardBeforeFetch, std::nullopt);
    if (!heard || heard->voiceMode != isVoiceMode())
        return false;
    const int voices = isVoiceMode() ? 1 : partSum;
    ModeImages arrived;
    takeImages(arrived, voices);
    const auto isOtherVoice = [&](int part) { return arrived.voices[part] != heard->images.voices[part]; };
    const bool isOther = arrived.multi != heard->images.multi || arrived.arpeggio != heard->images.arpeggio
                         || (isVoiceMode() && isOtherVoice(0));
    std::vector<int> replacedVoices; // another multi has voices of its own, even where they sound the same
    for (int part = 0; part < voices; ++part) {
        if ((isOther && isWhole) || isOtherVoice(part))
            replacedVoices.push_back(part);
    }
    const bool isOnlyStored = !isOther && replacedVoices.empty();

    const OutputPause quietDevice(*this);
    setVoiceEditFlags(heard->images.voiceEditFlags); // which the dumps have changed
    const bool endsCompare = !isOnlyStored && bringBackOwnSound();
    if (endsCompare && isOther) {
        setMultiData(arrived.multi);
        setArpeggioData(arrived.arpeggio);
    }
    for (const int part : replacedVoices) {
        if (endsCompare)
            setPartVoiceData(arrived.voices[part], part);
        voiceReplaced(part);
    }
    const bool isMultiStored = !isVoiceMode() && (isOther || (isOnlyStored && !m_compare.mixingCompareOn));
    if (isMultiStored) {
        m_compare.mixingReference = m_compare.partReferences;
        m_compare.mixingReference.multi = arrived.multi;
        m_compare.mixingReference.arpeggio = arrived.arpeggio;
    }
    if (isMultiStored && isOther)
        dropUndoStepsOfMulti();
    setValue("kEditFlag/kMulti", isMultiStored ? 0 : heard->multiEdited);
    setValue("kEditFlag/kAll", isOnlyStored ? heard->documentEdited : 1);
    return endsCompare;
}
