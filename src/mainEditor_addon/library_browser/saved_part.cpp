#include "mainEditor_addon/library_browser/saved_part.h"

#include "mainEditor_addon/shell/main_window.h"
#include "mainEditor_addon/shell/wait_bulk_scope.h"
#include "mainEditor_addon/shell/window_values.h"
#include "memapi/editor_interface.h"

std::array<int, 3> programOfPart(ZebIMemAPI& memory, int part)
{
    return {valueAt(memory, "kMultiPartVoice/kBankSelectMsb", part),
            valueAt(memory, "kMultiPartVoice/kBankSelectLsb", part),
            valueAt(memory, "kMultiPartVoice/kProgramNumber", part)};
}

SavedPart::SavedPart(ZebIMemAPI& memory, int part, Choice choice)
    : m_memory(memory), m_part(part), m_choice(choice), m_isVoiceMode(memory.isVoiceMode()),
      m_hasAllArpeggios(m_isVoiceMode || choice == Choice::ArpeggioType), m_program(programOfPart(memory, part)),
      m_isEdited(valueAt(memory, "kEditFlag/kVoice", part))
{
    memory.getPartVoiceData(&m_voice, part);
    memory.getPartCompareData(part, &m_comparedVoice);
    if (m_hasAllArpeggios)
        memory.getArpeggioData(&m_arpeggio);
    else
        memory.getArpeggioPartData(&m_arpeggio, part);
    if (m_isVoiceMode) {
        memory.getMultiData(&m_settings);
        memory.getMultiCompareData(&m_comparedSettings);
        memory.getArpeggioCompareData(&m_comparedArpeggio);
    } else {
        memory.getPartVoiceParams(&m_settings, part);
    }
}

void SavedPart::restore(MainEditorIEditorExtensions& window) const
{
    if (m_choice == Choice::Voice)
        restoreProgram(); // and the device loads the voice
    const CWaitBulkScope scope(window);
    m_memory.MAPI_setUpdatesEnabled(false);
    if (m_choice == Choice::ArpeggioType)
        restoreProgram(); // only here; the device gets it with all the rest
    m_memory.setPartCompareData(m_part, m_comparedVoice);
    if (m_isVoiceMode) {
        m_memory.setArpeggioCompareData(m_comparedArpeggio);
        m_memory.setMultiCompareData(m_comparedSettings);
    }
    m_memory.setPartVoiceData(m_voice, m_part);
    if (m_hasAllArpeggios)
        m_memory.setArpeggioData(m_arpeggio);
    else
        m_memory.setArpeggioPartData(m_arpeggio, m_part);
    if (m_isVoiceMode)
        m_memory.setMultiData(m_settings);
    else
        m_memory.setPartVoiceParams(m_settings, m_part);
    setValueAt(m_memory, "kEditFlag/kVoice", m_isEdited, m_part);
    m_memory.MAPI_setUpdatesEnabled(true);
}

void SavedPart::restoreProgram() const
{
    m_memory.changePartProgram(m_part, m_program[0], m_program[1], m_program[2], true, false);
}
