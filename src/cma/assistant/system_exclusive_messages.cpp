/*
 * Checks incoming system exclusive messages and distributes them. Messages with another maker's
 * number are compared with a few universal ones: GM mode on, identity request and master volume.
 * The device's own are split into address and data and passed on as parameter changes or requests.
 * The source of a message decides what it may do and under which output group its effects are
 * sent. Refused messages are traced and still answered with success.
 */
#include <algorithm>
#include <array>

#include "cma/assistant/assistant.h"
#include "cma/assistant/contents_work.h"
#include "cma/foundation/universal_messages.h"
#include "cma/receiving/system_exclusive_holder.h"
#include "cma/tables/parameter_indexes.h"
#include "include/device_address_names.h"
#include "system_service/debug.h"

namespace CMA {

namespace {

constexpr unsigned char Maker = 0x43;
constexpr unsigned char EndOfMessage = 0xF7;
constexpr std::size_t HeaderSize = 8; // up to the end of the address

// Kinds of messages, in the high half of the status byte.
enum Kind : unsigned char {
    BulkDumpKind = 0x00,
    ChangeKind = 0x10,
    BulkRequestKind = 0x20,
    RequestKind = 0x30,
    ChangeRequestKind = 0x40
};

bool isForThisModel(std::span<const unsigned char> message)
{
    // Reads bytes 3 and 4, so the caller must have checked the length first.
    return message[3] == 0x7F && (message[4] == 0x03 || message[4] == 0x0B);
}

// Requests for the mode and for the current part are answered even if they carry data.
bool isAnsweredAtAnyLength(const Address& address)
{
    return address.high == DeviceAddress::kMode.high || address.high == DeviceAddress::kCurrentPart.high;
}

} // namespace

ModelSrv::_ModelResult Assistant::receiveSystemExclusive(unsigned length, const unsigned char* bytes, unsigned groupId,
                                                         unsigned char)
{
    const std::span message(bytes, length);
    // The length is tested first because the first two bytes are read before any other check.
    if (length < 2 || message[0] != 0xF0) {
        UDebug::dumpDummy("... Exclusive Status Error.\n");
        return ModelSrv::ModelResult_Success;
    }
    if (message[1] != Maker) {
        UDebug::dumpDummy("... DREVAN ID Error.\n");
        receiveUniversalMessage(message);
        return ModelSrv::ModelResult_Success;
    }
    // The order matters: only a length above 8 guarantees the model and address bytes. The
    // shortest message that passes has 9 bytes, the header and the end mark without data, as a
    // request has.
    if (length <= HeaderSize || message.back() != EndOfMessage || !isForThisModel(message)) {
        UDebug::dumpDummy("... Model ID Error.\n");
        return ModelSrv::ModelResult_Success;
    }
    // With the device number off, only the host still gets through.
    if (!m_output.deviceId.isDeviceNumberOn() && groupId != MessageSource::Host) {
        UDebug::dumpDummy("... Device ID Error.\n");
        return ModelSrv::ModelResult_Success;
    }
    const bool isRequestedChange = groupId == MessageSource::Requester && (message[2] & 0xF0) == ChangeRequestKind;
    // Changes by the host, the editor or a requester's change request count as edits; everything
    // else keeps the group it came with.
    const bool isOwnChange = groupId == MessageSource::Host || groupId == MessageSource::Editor || isRequestedChange;
    const OutputGroupScope source(m_output.groupId, isOwnChange ? unsigned{OutputGroup::Edit} : groupId);
    receiveDeviceMessage(message, groupId);
    return ModelSrv::ModelResult_Success;
}

void Assistant::receiveDeviceMessage(std::span<const unsigned char> message, unsigned groupId)
{
    const Address address(message[5], message[6], message[7]);
    const auto body = message.subspan(HeaderSize);
    // The data ends at the first end mark, and the caller has made sure that there is one. F0 43
    // 10 7F 03 20 00 05 40 F7 gives the address 20 00 05 and the single data byte 40.
    const auto data = body.first(std::ranges::find(body, EndOfMessage) - body.begin());
    const auto trace = [&address](const char* kind) {
        UDebug::dumpDummy("... %s([h][m][l]:[%02x][%02x][%02x]).\n", kind, address.high, address.mid, address.low);
    };
    // Only the high half tells the kind, so 10 and 13 are both parameter changes.
    switch (message[2] & 0xF0) {
    case BulkDumpKind:
        UDebug::dumpDummy("... BULK DUMP.\n");
        break;
    case ChangeKind:
        trace("PARAMETER CHANGE");
        m_received->receivedParameterChange(*this, address, data);
        break;
    case BulkRequestKind:
        UDebug::dumpDummy("... BULK DUMP REQUEST.\n");
        break;
    case RequestKind:
        trace("PARAMETER REQUEST");
        if (data.empty() || isAnsweredAtAnyLength(address)) {
            // Replaces the group of the source while the answer is sent.
            const OutputGroupScope answer(m_output.groupId, OutputGroup::Answer);
            m_received->receivedRequest(*this, address);
        }
        break;
    case ChangeRequestKind:
        // Does the same as a parameter change, but only for a requester; from other sources it is
        // ignored.
        if (groupId == MessageSource::Requester) {
            trace("PARAMETER CHANGE REQUEST");
            m_received->receivedParameterChange(*this, address, data);
        }
        break;
    }
}

void Assistant::receiveUniversalMessage(std::span<const unsigned char> message)
{
    // The whole message must match. Bytes that may vary are therefore copied from the message into
    // a copy of the pattern before the comparison, and only if the sizes agree, so nothing is read
    // past the end.
    const auto isMessage = [&](const auto& known) { return std::ranges::equal(message, known); };
    if (isMessage(SYSEX_ADDRESS_GM_MODE_ON))
        return switchGmModeOn();

    // A request for any device number is answered, except the one for all devices.
    auto identityRequest = SYSEX_ADDRESS_IDENTITY_REQUEST;
    // Device number 05 stays 05 and matches. 7F, which addresses all devices, turns into 0F in the
    // pattern and so doesn't match.
    if (message.size() == identityRequest.size())
        identityRequest[2] = message[2] & 0x0F;
    if (isMessage(identityRequest)) {
        unsigned char version = 0;
        m_work->getVersionValue(version);
        m_messages.sendIdentityReply(getAdditionalModel().system.param8.getValue(0), version);
        return;
    }

    constexpr std::size_t volumeLow = 5;
    constexpr std::size_t volumeHigh = 6;
    auto masterVolume = SYSEX_ADDRESS_MASTER_VOLUME;
    if (message.size() == masterVolume.size()) {
        masterVolume[volumeLow] = message[volumeLow];
        masterVolume[volumeHigh] = message[volumeHigh];
    }
    // Only the high byte counts: 64 hexadecimal sets the volume to 100, whatever the low byte
    // says.
    if (isMessage(masterVolume))
        getSystemModel().system.param8.setValue(message[volumeHigh] & 0x7F, SystemParam8::kMasterVolume, true);
}

// Gives all parts the voices of the GM standard, except during a compare.
void Assistant::switchGmModeOn()
{
    if (!isStateMulti() && !isStateDemo())
        return;
    const auto& multi = getAdditionalModel().multi.param8;
    const auto isCompared = [](const auto& part) {
        return part.param8.getValue(AdditionalVoicePartParam8::kModeEditCompare) == EditMode_Compared;
    };
    // Any one of three signs of a compare is enough to ignore the message: the multi is compared,
    // one of the voices is, or the store compare flag is set.
    if (multi.getValue(AdditionalMultiParam8::kModeEditCompare) == EditMode_Compared
        || std::ranges::any_of(getAdditionalModel().voice.parts, isCompared)
        || multi.getValue(AdditionalMultiParam8::kStoreCompareFlag) == 1)
        return;

    // The job reads its arguments in the order in which they are written here, so neither order
    // nor widths may change.
    EvtSrv::MemoryHolder input(996);
    input.write8(1); // all
    input.write8(1); // with the standard's voices
    input.write8(0);
    input.write16(0);
    input.write8(0);
    // Goes back to the first argument, just behind the header; otherwise reading would start after
    // the last one.
    input.seek(EvtSrv::MemoryHolder::HeaderSize, 0);
    receiveMain("", EvtTyp_JobMixInit, &input, nullptr);

    auto& system = getSystemModel().system.param8;
    // The highest volume comes from the parameter's specification, so it follows a change of the
    // range. Both settings are made without notification.
    system.setValue(system.getSpecification().getMax(SystemParam8::kMasterVolume), SystemParam8::kMasterVolume, false);
    system.setValue(0, SystemParam8::kLayer1to4PartsSwitch, false);
}

} // namespace CMA
