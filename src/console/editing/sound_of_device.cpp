#include "console/frame/editor_memory.h"
#include "console/frame/output_pause.h"
#include "console/sync/known_device.h"

// The device tells in one way that it plays another sound and that it has stored the one it plays. Which it was is seen
// when the sound has arrived.

namespace {

constexpr int partSum = 16;

struct Replaced {
    bool isNothing() const { return !multi && voices.empty(); }

    bool multi = false;
    std::vector<int> voices; // their parts
};

// Another multi brings all its voices, even those that sound the same, and a single voice its effects.
Replaced findReplaced(const ModeImages& heard, const ModeImages& arrived, bool voiceMode, bool isWhole)
{
    const auto isOtherVoice = [&](int part) { return arrived.voices[part] != heard.voices[part]; };
    const bool isOther = arrived.multi != heard.multi || arrived.arpeggio != heard.arpeggio;
    if (voiceMode)
        return isOther || isOtherVoice(0) ? Replaced{true, {0}} : Replaced();
    Replaced replaced{isOther, {}};
    for (int part = 0; part < partSum; ++part) {
        if ((isOther && isWhole) || isOtherVoice(part))
            replaced.voices.push_back(part);
    }
    return replaced;
}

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

void EditorMemory::expectSoundOfDevice()
{
    const std::lock_guard lock(*mutex());
    beginFetch();
    CompareState::Heard heard{{}, isVoiceMode(), value("kEditFlag/kAll"), value("kEditFlag/kMulti")};
    takeImages(heard.images, isVoiceMode() ? 1 : partSum);
    m_compare.heardBeforeDevice = std::move(heard);
}

// Not any more when somebody has gone to the other mode.
bool EditorMemory::expectsSoundOfDevice()
{
    const std::lock_guard lock(*mutex());
    return m_compare.heardBeforeDevice && m_compare.heardBeforeDevice->voiceMode == isVoiceMode();
}

bool EditorMemory::takeSoundOfDevice(bool isWhole)
{
    const std::lock_guard lock(*mutex());
    endFetch();
    const bool isExpected = expectsSoundOfDevice();
    const std::optional<CompareState::Heard> heard = std::exchange(m_compare.heardBeforeDevice, std::nullopt);
    if (!isExpected)
        return false;
    ModeImages arrived;
    takeImages(arrived, isVoiceMode() ? 1 : partSum);
    const Replaced replaced = findReplaced(heard->images, arrived, isVoiceMode(), isWhole);

    const OutputPause quietDevice(*this);
    setVoiceEditFlags(heard->images.voiceEditFlags); // which the dumps have changed
    const bool endsCompare = !replaced.isNothing() && bringBackOwnSound();
    if (endsCompare && replaced.multi) {
        setMultiData(arrived.multi);
        setArpeggioData(arrived.arpeggio);
    }
    for (const int part : replaced.voices) {
        if (endsCompare)
            setPartVoiceData(arrived.voices[part], part);
        voiceReplaced(part);
    }

    const bool isStoredThere = isWhole && replaced.isNothing() && !m_compare.mixingCompareOn;
    const bool isMultiOfDevice = !isVoiceMode() && (replaced.multi || isStoredThere);
    if (isMultiOfDevice) {
        m_knownDevice->hasStored(DeviceBlocks().set(DeviceBlock::Multi));
        m_compare.mixingReference = m_compare.partReferences;
        m_compare.mixingReference.multi = arrived.multi;
        m_compare.mixingReference.arpeggio = arrived.arpeggio;
    }
    if (isMultiOfDevice && replaced.multi)
        dropUndoStepsOfMulti();
    setValue("kEditFlag/kMulti", isMultiOfDevice ? 0 : heard->multiEdited);
    setValue("kEditFlag/kAll", replaced.isNothing() ? heard->documentEdited : 1);
    return endsCompare;
}
