#include "console/traffic/received_files.h"

#include <utility>

#include "console/assistants/bulk_assistant.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/library/editor_core.h"

using namespace DeviceAddress;

ReceivedFiles::ReceivedFiles(EditorCore& core) : m_core(core), m_memory(core.memory) {}

bool ReceivedFiles::store(int length, const unsigned char* end)
{
    std::vector<ProgramOfPart> voices;
    for (const Address& file : m_waiting) {
        const std::optional<VoiceSlot> place = CZebBulkAssistant::placeOfVoice(file);
        if (!place)
            continue;
        const CMA::BankSelect& bank = CMA::voiceBankSelTable[place->bank];
        voices.push_back({bank.msb, bank.lsb, place->program});
    }
    return m_core.played.replace(voices, true, [&] { return m_memory.assistant()->feedBulkDump(length, end); });
}

void ReceivedFiles::storeWithoutEnd()
{
    if (m_waiting.empty() || !m_memory.MAPI_prefs())
        return;
    const std::lock_guard lock(*m_memory.mutex());
    if (m_core.transfer.arrivingSounds().isSoundOpen())
        return; // The open sound would be lost with this end.
    ZebEditorMidi::CBulkDump end;
    end.setAddress(kBulkEnd);
    end.setDeviceNumber(m_memory.deviceNumber());
    end.setCheckSum();
    store(end.size(), end.msg());
    m_waiting.clear();
    if (!m_memory.assistant()->bulk().dumps().hasTakenDump() && m_core.transfer.isSyncReceiving())
        m_core.transfer.fail(Bulk::SyncFailed); // the received voices can't be stored
    m_memory.editorSignals()->emitVoicesReceived();
}

// A memory begins with the user's first voice. Files that a transfer has requested belong to no memory. While a memory
// comes, any damaged dump may be one of its files.
void ReceivedFiles::noteOfMemory(const Address& dump, bool isDamaged)
{
    const bool isOfMemory = dump.high == kFileHigh && m_memory.isTransferFree();
    if (isDamaged && (isOfMemory || m_isMemoryIncomplete.has_value()))
        m_isMemoryIncomplete = true;
    else if (isOfMemory && (dump == kUserVoiceFiles[0] || !m_isMemoryIncomplete.has_value()))
        m_isMemoryIncomplete = false;
}

bool ReceivedFiles::takeEndOfMemory()
{
    return !std::exchange(m_isMemoryIncomplete, std::nullopt).value_or(false);
}
