/*
 * Builds the messages for the device and the commands for the tone generator and passes them to
 * the bridge. Parameter changes and the identity reply share one output buffer, which is filled
 * again for each message, and they are sent only while the device number is on. Tone generator
 * commands don't depend on that number and use short local records.
 */
#include "cma/updaters/send_message_tools.h"

#include <utility>

#include "cma/foundation/tg_interface_buffer.h"
#include "cma/foundation/universal_messages.h"
#include "cma/models/voice_banks.h"
#include "system_service/debug.h"

namespace CMA {

// Returns false both when the device number is off and when the bridge reports a failure, so a
// caller can't tell the two apart. An empty list sends a message with an address and no data.
bool SendMessageTools::sendParameterChange(const Address& address, std::initializer_list<unsigned char> data)
{
    if (!m_output.deviceId.isDeviceNumberOn())
        return false;
    SysExMessageBuffer& message = m_output.message;
    message.setHeader(ParameterChange | m_output.deviceId.sysExDeviceNumber(), address.high, address.mid, address.low);
    for (const unsigned char byte : data)
        message.setData(byte, 1);
    message.setFooter(CommonMessage);
    return m_output.bridge.sendMIDICommonMessage(message);
}

void SendMessageTools::sendFavoriteFlag(unsigned char msb, unsigned char lsb, unsigned char program, unsigned char flag)
{
    // An unknown bank or a program beyond the bank's size sends nothing. Otherwise the program
    // number is added to the low address byte, so program 5 lies 5 above the start of its bank.
    const auto bank = findVoiceBank(msb, lsb, false);
    if (bank && program < voiceProgramNumberSum[*bank])
        sendParameterChange(favoriteBanks[*bank].plusLow(program), {flag});
}

void SendMessageTools::sendUnlessFirstMode(const Address& address)
{
    // The exchange clears the flag on the first call, which therefore stays silent. Later calls
    // send as long as the flag isn't set again.
    if (!std::exchange(m_isFirstMode, false))
        sendParameterChange(address, {});
}

void SendMessageTools::sendIdentityReply(unsigned char keyboardType, unsigned char version)
{
    static constexpr unsigned char families[][2] = {{0x35, 0x06}, {0x36, 0x06}, {0x37, 0x06}, {0x39, 0x06}};
    if (!m_output.deviceId.isDeviceNumberOn())
        return;
    auto reply = SYSEX_ADDRESS_IDENTITY_REPLY;
    // Types 0 to 3 choose the family bytes, so type 2 gives 0x37 and 0x06. A higher type keeps the
    // bytes of the template.
    if (keyboardType < std::size(families)) {
        reply[8] = families[keyboardType][0];
        reply[9] = families[keyboardType][1];
    }
    reply[10] = version;
    m_output.message.setMessage(reply, CommonMessage);
    m_output.bridge.sendMIDICommonMessage(m_output.message);
}

void SendMessageTools::sendTgControlChange(unsigned command, unsigned char channel, unsigned char control,
                                           unsigned char value)
{
    // The channel fills the low four bits of the status byte: channel 2 gives 0xB2. It must be 0
    // to 15, or it would change the kind of message.
    const unsigned char message[] = {static_cast<unsigned char>(0xB0 | channel), control, value};
    m_output.bridge.sendTgCommand(command, message);
}

void SendMessageTools::sendTgRecord(unsigned command, const std::array<unsigned char, 4>& code, unsigned value)
{
    TGInterfaceBuffer records(EvtSrv::MemoryHolder::HeaderSize + 8);
    records.addParameInterface(code, value);
    m_output.bridge.sendTgCommand(command, records.getRecords());
}

void SendMessageTools::sendTgTuningReset(unsigned char channel)
{
    // Registered parameters 1 and 2 get their middle value.
    static constexpr unsigned char messages[][2] = {{0x64, 1}, {0x65, 0}, {0x06, 0x40}, {0x26, 0},
                                                    {0x64, 2}, {0x65, 0}, {0x06, 0x40}, {0x26, 0}};
    // The order matters: controls 0x64 and 0x65 select the parameter, and 0x06 and 0x26 then write
    // to the one selected. The data 0x40 and 0 make 0x40 << 7 = 8192, the middle of 0 to 16383.
    for (const auto& [control, value] : messages)
        sendTgControlChange(0x01000003, channel, control, value);
}

void SendMessageTools::sendTgTuningResetAll()
{
    for (unsigned char channel = 0; channel < 16; ++channel)
        sendTgTuningReset(channel);
}

void SendMessageTools::sendTgTempo(unsigned short tempo)
{
    // The tempo travels in the code, high byte first, and not in the value: 1200 is 0x04B0 and
    // gives 0x04, 0xB0, 0, 0.
    sendTgRecord(0xF4200001, {static_cast<unsigned char>(tempo >> 8), static_cast<unsigned char>(tempo)}, 0);
}

void SendMessageTools::sendTgVoiceType(unsigned char part, unsigned char type)
{
    // Three records go to the same command one after another, so only their order tells the type
    // from the part. The part also sits in the low bits of the command.
    for (const unsigned value : {63, int{type}, int{part}})
        sendTgRecord(0xF0000200 | part, {}, value);
}

bool SendMessageTools::sendTgBulkSwitch(unsigned char part, bool drum)
{
    // The switch belongs to a bulk transmission. Outside of one nothing is sent, and false tells
    // the caller so.
    if (!m_output.actionState.isActionActive(Action::BulkTransmission | Action::WaveformBulkTransmission)) {
        UDebug::dumpDummy("Mode is not bulk transmission. \n");
        return false;
    }
    sendTgRecord(0x01000000, {static_cast<unsigned char>(drum ? 0x2F : 0x1F), part}, 0);
    return true;
}

void SendMessageTools::sendTgParameter(unsigned char first, unsigned char second, unsigned short value)
{
    // The value occupies the upper 16 bits of the record: 0x0012 is sent as 0x00120000.
    sendTgRecord(0xF4013F06, {0x7F, first, second, 1}, value << 16);
}

std::array<unsigned short, 2> SendMessageTools::sendTgMeterRequest(unsigned char effect, unsigned char unit,
                                                                   unsigned char block)
{
    // A tone generator may write its answer over the request. If it doesn't, the request is read as the answer.
    const unsigned char record[] = {effect, unit, block, 1};
    m_output.bridge.sendTgCommand(0xF4308004, record);
    // Joins two neighbouring bytes, high byte first: 0x01 and 0x20 give 0x0120 = 288. The two
    // levels start at bytes 0 and 2.
    const auto level = [&](unsigned i) { return static_cast<unsigned short>(record[i] << 8 | record[i + 1]); };
    return {level(0), level(2)};
}

} // namespace CMA
