#include <algorithm>

#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "console/frame/editor_midi_messages.h"
#include "console/frame/update_pause.h"
#include "console/traffic/midi_receive.h"
#include "include/device_address_names.h"

// Sounds come as many dumps between a header and a footer, stored contents as files, which are one dump each. Any of
// them may get damaged on its way.

using namespace DeviceAddress;
using ZebEditorMidi::Address;

bool CMidiReceive::receiveBulkDump(int length, const unsigned char* message)
{
    const Address address = ZebEditorMidi::addressOfDump(message);
    const bool isDamaged = !ZebEditorMidi::isCheckSumValid(length, message);
    if (isMemoryEndToIgnore(address, isDamaged))
        return true;
    const bool isWhole = hasArrivedWhole(address, isDamaged);
    if (isDamaged)
        return true;

    const std::lock_guard lock(*m_memory.mutex());
    bool accepted = false;
    {
        const UpdatePause pause(m_memory);
        accepted = m_memory.assistant()->feedBulkDump(length, message);
    }
    if (accepted && address.high == kFavoritesHigh)
        m_memory.setValue("kEditFlag/kAll", 1);
    if (address == kPartVoiceFooter.plusLow(address.low))
        receiveVoiceEnd(address.low & 0x0F, isWhole);
    else if ((address == footerOf(kEditedVoiceHeader) || address == footerOf(kEditedDrumVoiceHeader))
             && m_memory.isVoiceChangePending(0))
        receiveVoiceEnd(0, isWhole);
    if (address.high == kFileHigh)
        m_fileDumpReceived = true;
    return accepted;
}

void CMidiReceive::receiveVoiceEnd(int part, bool isWhole)
{
    m_memory.resetPartCompareData(part);
    if (isWhole)
        m_memory.voiceChangeExecuted(part, true);
    else
        m_memory.voiceChangeStarted(part); // it comes once more
}

// The end of a whole memory removes what did not come; but it did come, and got damaged on its way. The memory begins
// with the user's first voice. Files that a transfer of the editor's asked for belong to no memory.
bool CMidiReceive::isMemoryEndToIgnore(const Address& address, bool isDamaged)
{
    if (address == kMemoryEnd && !isDamaged)
        return std::exchange(m_isMemoryDamaged, std::nullopt).value_or(false);
    const bool isOfMemory = address.high == kFileHigh && !m_application.isBulkTransmitting();
    if (isDamaged && (isOfMemory || m_isMemoryDamaged))
        m_isMemoryDamaged = true;
    else if (isOfMemory && (address == kUserVoiceFiles[0] || !m_isMemoryDamaged))
        m_isMemoryDamaged = false;
    return false;
}

bool CMidiReceive::isAwaitedBySync()
{
    const std::lock_guard lock(*m_memory.mutex());
    return m_application.isBulkTransmitting() && m_memory.assistant()->isBulkReceiving() && !m_receivesBulk;
}

// A synchronisation fails with the first damage. Other sounds are asked for once more when they have ended; false when
// they will come again.
bool CMidiReceive::hasArrivedWhole(const Address& address, bool isDamaged)
{
    if (isDamaged && isAwaitedBySync()) {
        m_application.emitBulkError(Bulk::ChecksumError);
        return true;
    }
    const bool isFile = address.high == kFileHigh;
    m_isSoundDamaged = isDamaged || (m_isSoundDamaged && !isFile && address.high != kHeaderHigh);
    if (!isFile && address.high != kFooterHigh)
        return true;

    const Address sound = isFile ? address : Address(kHeaderHigh, address.mid, address.low);
    const bool isSecondTime = std::erase(m_askedAgain, sound) > 0;
    if (!std::exchange(m_isSoundDamaged, false))
        return true;
    if (isSecondTime) {
        m_application.tellOfDamagedSound(sound);
        return true;
    }
    m_askedAgain.push_back(sound);
    return !requestDump(sound);
}

bool CMidiReceive::requestDump(const Address& address)
{
    ZebEditorMidi::CBulkDumpRequest request;
    request.setAddress(address);
    request.setDeviceNumber(m_memory.deviceNumber());
    return m_memory.MAPI_writeMIDI(request.msg(), request.size()) == S_OK;
}
