#include "mainEditor_addon/foundation/selection.h"

#include "mainEditor_addon/foundation/window_values.h"
#include "memapi/editor_interface.h"

// Asks the memory each time, since the part may get another voice at any time.
bool Selection::drumVoice() const
{
    return m_memory && valueAt(*m_memory, "kVoiceCommon/kType", partInMode()) != 0;
}

void Selection::setVoiceMode(bool on)
{
    const int partBefore = partInMode();
    m_voiceMode = on;
    emit voiceModeChanged(on);
    tellPart(partBefore);
}

void Selection::selectMultiCommon()
{
    (m_mixerArea == PartMixers ? m_kindOfParts : m_kindOfAudioInputs) = MultiCommon;
    emit selected();
}

void Selection::selectPart(int part)
{
    const int partBefore = partInMode();
    m_kindOfParts = Part;
    m_currentPart = part;
    emit selected();
    tellPart(partBefore);
}

void Selection::selectAudioInput(int input)
{
    m_kindOfAudioInputs = AudioInput;
    m_currentAudioInput = input;
    emit selected();
}

void Selection::setCurrentPart(int part)
{
    const int partBefore = partInMode();
    m_currentPart = part;
    if (partInMode() == partBefore)
        return;
    emit selected();
    tellPart(partBefore);
}

void Selection::tellPart(int before)
{
    if (partInMode() != before)
        emit partChanged(partInMode());
}
