#include "host/simulated_device/simulated_unit.h"

#include <algorithm>
#include <utility>

#include "bulk-dump-assistant/bda/bulkexecuterfiledump.h"
#include "cma/tables/message_blocks.h"
#include "cma/tables/multi_tables.h"
#include "cma/tables/part_and_voice_settings.h"
#include "cma/tables/system_tables.h"
#include "console/foundation/editor_midi_messages.h"
#include "host/simulated_device/unit_blocks.h"
#include "include/device_address_names.h"

namespace {

using namespace DeviceAddress;
using Address = SimulatedUnit::Address;
using Bytes = std::span<const unsigned char>;

constexpr unsigned char identityRequest[] = {0xF0, 0x7E, 0x00, 0x06, 0x01, 0xF7};
constexpr unsigned char identityReply[] = {0xF0, 0x7E, 0x00, 0x06, 0x02, 0x43, 0x00, 0x41,
                                           0x39, 0x06, 0x00, 0x00, 0x00, 0x00, 0xF7};

enum Kind { Dump = 0x00, Change = 0x10, BulkRequest = 0x20, Request = 0x30, ChangeRequest = 0x40 };

unsigned char checkSum(Bytes bytes)
{
    unsigned sum = 0;
    for (const unsigned char byte : bytes)
        sum += byte;
    return (0 - sum) & 0x7F;
}

const UnitBlock* findBlock(std::span<const UnitBlock> blocks, const Address& address)
{
    const auto holds = [&address](const UnitBlock& block) {
        return block.high == address.high && address.mid >= block.mid && address.mid < block.mid + block.count
               && address.low == 0;
    };
    const auto found = std::ranges::find_if(blocks, holds);
    return found == blocks.end() ? nullptr : &*found;
}

Address addressOfDump(Bytes dump)
{
    return {dump[7], dump[8], dump[9]};
}

Bytes dataOfDump(Bytes dump)
{
    return dump.subspan(10, dump.size() - 12);
}

// The slot of a stored voice, by the bank select and the program that choose it.
Address slotOf(unsigned char msb, unsigned char lsb, unsigned char program)
{
    if (msb == 0x7F)
        return kGmDrumVoiceHeader;
    if (msb == 0x00)
        return kGmVoiceHeader.plusLow(program);
    switch (lsb) {
    case 0x20:
        return kPresetDrumVoiceHeader.plusLow(program);
    case 0x28:
        return kUserDrumVoiceHeader.plusLow(program);
    case 0x3C:
        return kMixingVoiceHeader.plusLow(program);
    default:
        return (lsb < 8 ? kPresetVoiceHeaders[lsb] : kUserVoiceHeaders[0].plusMid(lsb - 8)).plusLow(program);
    }
}

template <std::size_t count>
void writeInitialValues(const CMA::Specs<unsigned char, count>& settings, const CMA::Addresses<count>& addresses,
                        UnitMemory& memory)
{
    for (std::size_t i = 0; i < count; ++i) {
        if (addresses[i])
            memory.write(*addresses[i], 0, {&settings[i].initial, 1});
    }
}

// Bank select of the first voice after switching on, by the power-on mode. Mode 0 plays a multi.
constexpr std::array<unsigned char, 3> powerOnVoices[] = {{0x3F, 0x00}, {0x3F, 0x08}, {0x3F, 0x00}, {0x00, 0x00}};

bool isOfDrumVoice(const Address& address)
{
    return address.high == drumVoiceBlocks[0].high;
}

bool isMixingVoice(const Address& header)
{
    return header == kMixingVoiceHeader.plusLow(header.low);
}

// Reverses the contents of a file, between the model's layout and the unit's own. So neither the editor nor the unit
// can read the other's files, as with a real device.
MessageBytes ownLayout(Bytes file)
{
    std::optional<BDA::ContentOfFileDump> content = BDA::getContentOfFileDump(file);
    if (!content)
        return {file.begin(), file.end()};
    std::ranges::reverse(content->data);
    return BDA::getDataOfFileDump(*content);
}

} // namespace

SimulatedUnit::SimulatedUnit(Output output, int deviceNumber)
    : m_output(std::move(output)), m_deviceNumber(static_cast<unsigned char>(deviceNumber))
{
    putDumps(m_library.dumps(kEditedMultiHeader), 0);
    for (const UnitBlock& block : systemBlocks) {
        for (int i = 0; i < block.count; ++i)
            putDumps(m_library.dumps({block.high, static_cast<unsigned char>(block.mid + i), 0}), 0);
    }
    const unsigned char masterTune[] = {0x00, 0x04, 0x00, 0x00};
    m_memory.write(kMasterTune, 0, masterTune);
    writeInitialValues(CMA::systemParam8Spec, CMA::sysExSystemParam8Table, m_memory);
    writeInitialValues(CMA::systemSeqParam8Spec, CMA::sysExSystemSeqSetupParam8Table, m_memory);
    m_memory.write(kPowerOnMode, 0, std::array<unsigned char, 1>{0}); // the unit starts with a multi
    for (const UnitBlock& block : favoriteBlocks) {
        for (int i = 0; i < block.count; ++i)
            m_memory.write({block.high, static_cast<unsigned char>(block.mid + i), 0}, 0, MessageBytes(block.size));
    }
    m_stored = m_keptAtFirst = m_memory;
    switchOn();
}

UnitMemory SimulatedUnit::kept() const
{
    UnitMemory kept = m_stored;
    kept.copy(m_memory, kFavoritesHigh, kFavoritesHigh); // favourites are stored at once
    return kept;
}

bool SimulatedUnit::hasStoredOthers() const
{
    return m_library.hasOthers() || kept() != m_keptAtFirst;
}

void SimulatedUnit::switchOn()
{
    m_memory = m_stored = kept();
    const unsigned powerOnMode = m_memory.read(kPowerOnMode, 0, 1)[0] % std::size(powerOnVoices);
    m_mode = powerOnMode == 0 ? MultiMode : VoiceMode;
    m_memory.write(kVoiceBankSelectMsb, 0, powerOnVoices[powerOnMode]);
    for (int place = 0; place <= UnitMemory::voiceModePlace; ++place)
        playVoice(place);
    m_selectedPart = 0;
    m_storedDump.clear();
    m_isOn = true;
}

void SimulatedUnit::receive(Bytes message)
{
    if (!m_isOn)
        return;
    if (std::ranges::equal(message, identityRequest)) {
        m_output(identityReply);
        return;
    }
    const bool isOwn = message.size() >= 9 && message[0] == 0xF0 && message[1] == 0x43
                       && (message[2] & 0x0F) == m_deviceNumber && message[3] == 0x7F && message[4] == 0x03
                       && message.back() == 0xF7;
    if (!isOwn)
        return;
    Address address(message[5], message[6], message[7]);
    if (address == kSelectAudioSetup)
        address = kAudioSetup; // both addresses mean the same setting
    const Bytes data = message.subspan(8, message.size() - 9);
    switch (message[2] & 0xF0) {
    case Dump:
        receiveBulkDump(message);
        break;
    case Change:
        receiveChange(address, data);
        break;
    case BulkRequest:
        receiveBulkRequest(address);
        break;
    case Request:
        receiveParameterRequest(address);
        break;
    case ChangeRequest:
        receiveChangeRequest(address, data);
        break;
    }
}

void SimulatedUnit::sendChange(const Address& address, Bytes data)
{
    const auto command = static_cast<unsigned char>(Change | m_deviceNumber);
    MessageBytes message{0xF0, 0x43, command, 0x7F, 0x03, address.high, address.mid, address.low};
    message.insert(message.end(), data.begin(), data.end());
    message.push_back(0xF7);
    m_output(message);
}

void SimulatedUnit::sendDump(const Address& address, Bytes data)
{
    MessageBytes message{0xF0,
                         0x43,
                         m_deviceNumber,
                         0x7F,
                         0x03,
                         static_cast<unsigned char>(data.size() >> 7),
                         static_cast<unsigned char>(data.size() & 0x7F),
                         address.high,
                         address.mid,
                         address.low};
    message.insert(message.end(), data.begin(), data.end());
    message.push_back(checkSum(Bytes(message).subspan(5)));
    message.push_back(0xF7);
    m_output(message);
}

void SimulatedUnit::acknowledge()
{
    ++m_acknowledgements;
    m_output(MessageBytes{0xF0, 0x43, static_cast<unsigned char>(0x60 | m_deviceNumber), 0x02, 0xF7});
}

void SimulatedUnit::receiveParameterRequest(const Address& address)
{
    if (address == kMode) {
        sendChange(address, MessageBytes{m_mode});
    } else if (address == kMute || (address == kAssignableSwitches && m_mode == MultiMode)) {
        for (unsigned char part = 0; part < 16; ++part)
            sendChange(address, MessageBytes{m_memory.read({address.high, address.mid, part}, 0, 1)[0], part});
    } else if (address == kAssignableSwitches || address == kSolo) {
        sendChange(address, MessageBytes{m_memory.read(address, 0, 1)[0], static_cast<unsigned char>(m_selectedPart)});
    } else if (isMeter(address)) {
        sendChange(address, m_memory.read(address, 0, 2));
    } else {
        sendChange(address, m_memory.read(address, place(), UnitMemory::parameterSize(address)));
    }
}

void SimulatedUnit::receiveChange(const Address& address, Bytes data)
{
    if (address == kStoreMulti && m_mode == MultiMode)
        m_stored.copy(m_memory, multiBlocks[0].high, std::rbegin(multiBlocks)->high);
    else if (address == kStoreSettings)
        m_stored.copy(m_memory, kSettingsHigh, kSettingsHigh);
    else if (!data.empty())
        setParameter(address, data);
}

void SimulatedUnit::setParameter(const Address& address, Bytes data)
{
    if (address == kCurrentPart) {
        m_selectedPart = data[0] & 0x0F;
    } else if (address == kMode) {
        changeMode(Mode(data[0]));
    } else if (address == kStoreVoice) {
        if (data.size() == 3)
            storeVoice(data[0] & 0x0F, data[1], data[2]);
    } else if ((address == kMute || address == kAssignableSwitches) && data.size() == 2) {
        m_memory.write({address.high, address.mid, static_cast<unsigned char>(data[1] & 0x0F)}, 0, data.first(1));
    } else {
        m_memory.write(address, place(), data);
        if (address == kPartProgramNumber.plusMid(address.mid)) {
            playVoice(address.mid & 0x0F);
            takeSettingsOfVoice(address.mid & 0x0F);
        } else if (address == kVoiceProgramNumber) {
            playVoice(UnitMemory::voiceModePlace);
        }
    }
}

// Muting and solo end when the mode changes.
void SimulatedUnit::changeMode(Mode newMode)
{
    if (newMode != m_mode) {
        m_memory.write(kMute, 0, std::array<unsigned char, 16>{});
        m_memory.write(kSolo, 0, std::array<unsigned char, 2>{});
    }
    m_mode = newMode;
}

void SimulatedUnit::receiveChangeRequest(const Address& address, Bytes data)
{
    receiveChange(address, data);
    sendChange(address, data);
}

// Loads the voice that is chosen for this place: a part, or the voice of voice mode.
void SimulatedUnit::playVoice(int place)
{
    const MessageBytes voice = place == UnitMemory::voiceModePlace
                                   ? m_memory.read(kVoiceBankSelectMsb, 0, 3)
                                   : m_memory.read(kPartBankSelectMsb.plusMid(place), 0, 3);
    const std::vector<MessageBytes> dumps = m_library.dumps(slotOf(voice[0], voice[1], voice[2]));
    m_playsDrumVoice[place] = std::ranges::any_of(dumps, isOfDrumVoice, addressOfDump);
    putDumps(dumps, place);
}

// A chosen voice replaces some settings of its part, and more if the part's switch for this is on.
void SimulatedUnit::takeSettingsOfVoice(int part)
{
    const CMA::AddressTable ofPart = CMA::messageBlocks::multiPartParam8.multi;
    const auto& voiceBlock = CMA::messageBlocks::voiceCommonParam8;
    const CMA::AddressTable ofVoice = m_playsDrumVoice[part] ? voiceBlock.drumVoice : voiceBlock.normalVoice;
    const auto reset = [&](unsigned index) {
        m_memory.write(ofPart[index]->plusMid(part), 0, {&CMA::multiPartParam8Spec[index].initial, 1});
    };
    const auto take = [&](std::span<const CMA::SharedSetting> settings) {
        for (const CMA::SharedSetting& setting : settings) {
            if (ofVoice[setting.voice])
                m_memory.write(ofPart[setting.part]->plusMid(part), 0, m_memory.read(*ofVoice[setting.voice], part, 1));
            else
                reset(setting.part);
        }
    };
    take(CMA::playSettings);
    using namespace CMA::PartParam8;
    if (m_memory.read(ofPart[kVoiceToArpTypeSwitch]->plusMid(part), 0, 1)[0] == 0)
        return;
    take(CMA::soundSettings);
    take(CMA::normalVoiceSettings);
    reset(kFegSustainLevel);
    takeArpeggioOfVoice(part);
}

void SimulatedUnit::takeArpeggioOfVoice(int part)
{
    for (const CMA::MessageBlock* block :
         {&CMA::messageBlocks::arpeggioPartParam8, &CMA::messageBlocks::arpeggioPartParam16}) {
        const CMA::AddressTable ofVoice = m_playsDrumVoice[part] ? block->drumVoice : block->normalVoice;
        for (std::size_t index = 0; index < ofVoice.size(); ++index) {
            if (ofVoice[index] && block->multi[index])
                m_memory.write(block->multi[index]->plusMid(part), 0,
                               m_memory.read(*ofVoice[index], part, block->sizes[index].size));
        }
    }
}

std::vector<MessageBytes> SimulatedUnit::storedVoice(unsigned char bankLsb, unsigned char program)
{
    const Address slot = slotOf(0x3F, bankLsb, program);
    return m_library.dumps({kFileHigh, slot.mid, slot.low});
}

void SimulatedUnit::putDumps(const std::vector<MessageBytes>& dumps, int place)
{
    for (const MessageBytes& dump : dumps) {
        if (dump.size() > 12)
            m_memory.write(addressOfDump(dump), place, dataOfDump(dump));
    }
}

void SimulatedUnit::storeVoice(int part, unsigned char lsb, unsigned char number)
{
    const Address slot = slotOf(0x3F, lsb, number);
    const int place = m_mode == VoiceMode ? UnitMemory::voiceModePlace : part;
    std::vector<MessageBytes> dumps;
    const Output output =
        std::exchange(m_output, [&dumps](Bytes dump) { dumps.emplace_back(dump.begin(), dump.end()); });
    sendDump(slot, {});
    sendBlocks(m_playsDrumVoice[place] ? std::span<const UnitBlock>(drumVoiceBlocks) : normalVoiceBlocks, place);
    sendDump(footerOf(slot), {});
    m_output = output;
    m_library.store(dumps);
    const unsigned char played[] = {0x3F, lsb, number};
    m_memory.write(m_mode == VoiceMode ? kVoiceBankSelectMsb : kPartBankSelectMsb.plusMid(part), 0, played);
}

void SimulatedUnit::sendBlocks(std::span<const UnitBlock> blocks, int place)
{
    for (const UnitBlock& block : blocks) {
        for (int i = 0; i < block.count; ++i) {
            const Address address(block.high, static_cast<unsigned char>(block.mid + i), 0);
            sendDump(address, m_memory.read(address, place, block.size));
        }
    }
}

void SimulatedUnit::receiveBulkRequest(const Address& address)
{
    const UnitBlock* single = findBlock(systemBlocks, address);
    if (!single)
        single = findBlock(favoriteBlocks, address);
    if (single) {
        sendDump(address, m_memory.read(address, 0, single->size));
        return;
    }
    if (address.high == kFileHigh) {
        for (const MessageBytes& dump : m_library.dumps(address))
            sendDump(address, ownLayout(dataOfDump(dump)));
        return;
    }
    if (address.high != kHeaderHigh || !isOfEditedSound(address)) {
        if (isMixingVoice(address) && m_mode == VoiceMode)
            return;
        for (const MessageBytes& dump : m_library.dumps(address))
            sendDump(addressOfDump(dump), dataOfDump(dump));
        return;
    }

    sendDump(address, {});
    if (address.mid == kEditedMultiHeader.mid) {
        sendBlocks(multiBlocks, 0);
    } else {
        const int place = address.mid == kPartVoiceHeader.mid ? address.low & 0x0F : UnitMemory::voiceModePlace;
        sendBlocks(m_playsDrumVoice[place] ? std::span<const UnitBlock>(drumVoiceBlocks) : normalVoiceBlocks, place);
    }
    sendDump(footerOf(address), {});
}

void SimulatedUnit::receiveBulkDump(Bytes message)
{
    const std::size_t count = message.size() < 12 ? 0 : message[5] * 128u + message[6];
    if (message.size() != count + 12 || checkSum(message.subspan(5, message.size() - 7)) != message[message.size() - 2])
        return;
    const Address address = addressOfDump(message);
    switch (address.high) {
    case kHeaderHigh:
        m_receivedHeader = address;
        m_receivedPlace = address.mid == kPartVoiceHeader.mid ? address.low & 0x0F : UnitMemory::voiceModePlace;
        m_storedDump.clear();
        if (!isOfEditedSound(address))
            m_storedDump.emplace_back(message.begin(), message.end());
        return;
    case kFooterHigh:
        if (std::exchange(m_receivedHeader, std::nullopt) != headerOf(address)
            || (isMixingVoice(headerOf(address)) && m_mode == VoiceMode))
            return;
        if (!m_storedDump.empty()) {
            m_storedDump.emplace_back(message.begin(), message.end());
            m_library.store(std::exchange(m_storedDump, {}));
        }
        acknowledge();
        return;
    case kFileHigh: {
        ZebEditorMidi::CBulkDump file;
        file.setAddress(address);
        file.setData(ownLayout(dataOfDump(message)));
        file.setCheckSum();
        ZebEditorMidi::CBulkDump end;
        end.setAddress(kBulkEnd);
        end.setCheckSum();
        m_library.store({{file.msg(), file.msg() + file.size()}, {end.msg(), end.msg() + end.size()}});
        acknowledge();
        return;
    }
    case kBulkEnd.high:
        acknowledge();
        return;
    default:
        break;
    }
    const bool isSetting = address.high == kSettingsHigh || address.high == kFavoritesHigh;
    if (!isSetting && !m_receivedHeader)
        return;
    if (!isSetting && !m_storedDump.empty()) {
        m_storedDump.emplace_back(message.begin(), message.end());
        return;
    }
    if (isOfDrumVoice(address) || address.high == normalVoiceBlocks[0].high)
        m_playsDrumVoice[m_receivedPlace] = isOfDrumVoice(address);
    m_memory.write(address, m_receivedPlace, dataOfDump(message));
    if (isSetting)
        acknowledge();
}

void SimulatedUnit::setValue(const Address& address, int part, Bytes data)
{
    if (m_mode == MultiMode && isOfVoice(address) && part != m_selectedPart) {
        m_selectedPart = part;
        sendChange(kCurrentPart, MessageBytes{static_cast<unsigned char>(part)});
    }
    receiveChange(address, data);
    sendChange(address, data);
}

void SimulatedUnit::chooseMode(Mode newMode)
{
    changeMode(newMode);
    sendChange(kPanelMode, MessageBytes{newMode});
}

void SimulatedUnit::storeSettings()
{
    receiveChange(kStoreSettings, {});
    sendChange(kStoreSettings, {});
}

void SimulatedUnit::storeMulti()
{
    receiveChange(kStoreMulti, {});
    sendChange(kChangeMulti, MessageBytes{0x00});
}
