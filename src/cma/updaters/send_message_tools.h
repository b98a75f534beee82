#pragma once

#include <array>
#include <initializer_list>

#include "cma/foundation/message_spec.h"
#include "cma/foundation/output_control.h"
#include "cma/foundation/received_control_tools.h"
#include "include/device_address_names.h"

namespace CMA {

// Sends messages that are no parameter of a block, or that contain more than one value. While the device number is off,
// nothing is sent to the device.
class KV_API SendMessageTools {
public:
    SendMessageTools(OutputControl& output, RecevedMidiCtrlManagementTool& receivedControl)
        : m_output(output), m_receivedControl(receivedControl)
    {
    }

    // Returns whether the message was sent.
    bool sendParameterChange(const Address& address, std::initializer_list<unsigned char> data);

    // Chooses the part that the following voice parameters are for, sent and received ones.
    void sendCurrentPartSelect(unsigned char part)
    {
        if (sendParameterChange(DeviceAddress::kCurrentPart, {part}))
            m_receivedControl.setReceivedPart(part);
    }
    void sendStoreCompareFlag(unsigned char value) { sendParameterChange(DeviceAddress::kCompare, {value}); }
    void sendUtilityParameter(unsigned char value) { sendParameterChange(DeviceAddress::kSelectQuickSetup, {value}); }
    // 0 for a voice, 5 for a multi, 6 for the demo.
    void sendModeChange(unsigned char mode) { sendParameterChange(DeviceAddress::kMode, {mode}); }
    // Answers the device when it chooses the mode that is on already.
    void sendRemoteCommand60(unsigned char mode) { sendParameterChange(DeviceAddress::kPanelMode, {mode}); }
    // Tell the device what has happened here: a voice was stored, the settings were stored, another multi is played.
    void sendRemoteCommand3(unsigned char first, unsigned char second, unsigned char third)
    {
        sendParameterChange(DeviceAddress::kStoreVoice, {first, second, third});
    }
    void sendRemoteCommand7() { sendParameterChange(DeviceAddress::kStoreSettings, {}); }
    void sendRemoteCommand4() { sendUnlessFirstMode(DeviceAddress::kChangeMulti); }
    // Tells the device that a voice has been initialised.
    void sendRemoteCommand5() { sendUnlessFirstMode(DeviceAddress::kInitializeVoice); }
    // Leaves out the next message about a changed multi or an initialised voice. Call it before the first mode of a
    // session loads its sound, since nothing has changed for the device then.
    void setFirstMode() { m_isFirstMode = true; }
    // Sends nothing for a program that doesn't exist.
    void sendFavoriteFlag(unsigned char msb, unsigned char lsb, unsigned char program, unsigned char flag);

    // Says which device answers: one with a keyboard of that type, or one without a keyboard.
    void sendIdentityReply(unsigned char keyboardType, unsigned char version);

    // These messages are for the tone generator.
    void sendTgDamperOff(unsigned char channel) { sendTgControlChange(0x01000000, channel, 0x40, 0); }
    void sendTgControllerReset(unsigned char channel) { sendTgControlChange(0x01000003, channel, 0x79, 0); }
    void sendTgTuningReset(unsigned char channel);
    void sendTgTuningResetAll();
    void sendTgContinue() { sendTgRecord(0xF4200100, {}, 0); }
    void sendTgTempo(unsigned short tempo);
    void sendTgInsertionSwitch(const std::array<unsigned char, 4>& code) { sendTgRecord(0xF4000001, code, 0); }
    void sendTgInsertionOff(unsigned char unit) { sendTgInsertionSwitch({unit}); }
    void sendTgInsertionBypass(const std::array<unsigned char, 4>& code) { sendTgRecord(0xF4000101, code, 0); }
    void sendTgInputMute(unsigned char input, unsigned char mute) { sendTgRecord(0xF0000300 | input, {}, mute); }
    // Mutes one of the two monitor outputs.
    void sendTgMonitorMute(unsigned char which, unsigned char mute)
    {
        sendTgRecord(0xF0000100, {0, 0, static_cast<unsigned char>(which & 1)}, mute);
    }
    void sendTgNormalVoiceType(unsigned char part) { sendTgVoiceType(part, 0); }
    void sendTgDrumVoiceType(unsigned char part) { sendTgVoiceType(part, 127); }
    // Says whether the part plays a drum voice. Outside of a bulk transmission, it sends nothing and returns false.
    bool sendTgBulkSwitch(unsigned char part, bool drum);
    void sendTgParameter(unsigned char first, unsigned char second, unsigned short value);
    // Returns two levels of an effect's meter.
    std::array<unsigned short, 2> sendTgMeterRequest(unsigned char effect, unsigned char unit, unsigned char block);

    // Tell the bulk dump assistant that there is no room for another mixing voice, and that storing begins or ends.
    void sendBdaRequest19() { m_output.bridge.sendBdaMessage(19); }
    void sendBdaState(bool begins) { m_output.bridge.sendBdaMessage(begins ? 1 : 2); }

private:
    void sendUnlessFirstMode(const Address& address);
    void sendTgControlChange(unsigned command, unsigned char channel, unsigned char control, unsigned char value);
    void sendTgVoiceType(unsigned char part, unsigned char type);
    void sendTgRecord(unsigned command, const std::array<unsigned char, 4>& code, unsigned value);

    OutputControl& m_output;
    RecevedMidiCtrlManagementTool& m_receivedControl;
    bool m_isFirstMode = false;
};

} // namespace CMA
