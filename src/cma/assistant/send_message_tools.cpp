/*
 * Builds messages byte by byte and hands them to the output bridge. Parameter changes go out as
 * system exclusive messages and depend on the device number being on; the commands for the tone
 * generator are sent without asking for it.
 */
#include "cma/assistant/send_message_tools.h"

#include "cma/foundation/tg_interface_buffer.h"
#include "cma/models/voice_banks.h"

namespace CMA {

namespace {

enum TgCommand : unsigned { TgMidiMessage = 0x01000000, TgTempo = 0xF4200001 };

// Where the favourites of each voice bank lie; the last bank has none.
constexpr std::array<unsigned char, voiceBankSum - 1> favoriteBanks{0,    1,    2,    3,    4,    5,    6,   7,
                                                                    0x0A, 0x0B, 0x0C, 0x09, 0x20, 0x21, 0x28};

} // namespace

void SendMessageTools::sendParameterChange(const Address& address, std::initializer_list<unsigned char> data)
{
    if (!m_output.deviceId.isDeviceNumberOn())
        return;
    // The buffer belongs to the shared output, so header, data, footer and sending must follow
    // each other without another message being built in between.
    SysExMessageBuffer& message = m_output.message;
    message.setHeader(ParameterChange | m_output.deviceId.sysExDeviceNumber(), address.high, address.mid, address.low);
    for (const unsigned char byte : data)
        message.setData(byte, 1);
    message.setFooter(CommonMessage);
    m_output.bridge.sendMIDICommonMessage(message);
}

void SendMessageTools::sendFavoriteFlag(unsigned char msb, unsigned char lsb, unsigned char program, unsigned char flag)
{
    const auto bank = findVoiceBank(msb, lsb, false);
    // The middle byte of the address names the bank and the low byte the program: program 5 of the
    // bank with index 8 has the address 71 0A 05.
    if (bank && program < voiceProgramNumberSum[*bank])
        sendParameterChange({0x71, favoriteBanks[*bank], program}, {flag});
}

void SendMessageTools::sendTgDamperOff(unsigned char channel)
{
    // Controller 0x40 is the sustain pedal, and value 0 releases it. Channel 2 gives B2 40 00.
    const unsigned char controlChange[] = {static_cast<unsigned char>(0xB0 | channel), 0x40, 0};
    m_output.bridge.sendTgCommand(TgMidiMessage, controlChange);
}

void SendMessageTools::sendTgTempo(unsigned short tempo)
{
    TGInterfaceBuffer records(EvtSrv::MemoryHolder::HeaderSize + 8);
    // The high byte comes first: a tempo of 300 is sent as 1, 44, 0, 0.
    records.addParameInterface({static_cast<unsigned char>(tempo >> 8), static_cast<unsigned char>(tempo), 0, 0}, 0);
    m_output.bridge.sendTgCommand(TgTempo, records.getRecords());
}

} // namespace CMA
