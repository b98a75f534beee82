/*
 * Handles the messages that operate the device rather than edit a sound: its mode, the current
 * part, panel operations and favourite marks. addOperationHandlers hangs the handlers into the
 * holder's tree by the bytes of their addresses. A message then reaches the handler for its
 * address, which changes the state through the assistant or the general state, or sends an answer.
 * Handlers for a whole high byte compare the full address themselves and report success for
 * addresses they don't know.
 */
#include "cma/job_tools/job_tools.h"
#include "cma/receiving/panel_operations.h"
#include "cma/receiving/system_exclusive_holder.h"
#include "cma/tables/parameter_indexes.h"
#include "content_service/work.h"
#include "include/device_address_names.h"
#include "system_service/debug.h"

namespace CMA {

namespace {

using namespace DeviceAddress;
using Data = std::span<const unsigned char>;

// Ties one entry of the panel operations to the receiving interface. The work is done by the
// entry's own change and request functions.
class OperationHandler : public MIDIBase {
public:
    explicit OperationHandler(const Operation& operation) : m_operation(operation) {}

    // Longer data are accepted, shorter ones are not, so the change function can rely on dataSum
    // bytes.
    bool checkLength(Data data) const override { return data.size() >= m_operation.dataSum; }
    JOB::Result parameterChange(Assistant& assistant, const Address&, Data data) override
    {
        return m_operation.change(assistant, data);
    }
    JOB::Result request(Assistant& assistant, const Address&) override { return m_operation.request(assistant); }

private:
    // Only a reference, so the entry has to outlive the handler.
    const Operation& m_operation;
};

// What the device plays: a voice, a multi or the demo.
class ModeHandler : public MIDIBase {
public:
    explicit ModeHandler(GeneralStateManagementTool& generalState) : m_generalState(generalState) {}

    JOB::Result parameterChange(Assistant& assistant, const Address& address, Data data) override
    {
        // Other addresses and empty data change nothing but still count as handled.
        if (address == kMode && !data.empty())
            changeMode(assistant, data[0]);
        return JOB::Success;
    }

    JOB::Result request(Assistant& assistant, const Address& address) override
    {
        if (address == kMode) {
            // Nothing is sent while the device's mode is unknown.
            if (const auto mode = m_generalState.deviceMode())
                assistant.getSendMessageTools().sendModeChange(*mode);
        } else if (address == kCompare) {
            answerStoreCompareFlag(assistant);
        }
        return JOB::Success;
    }

private:
    void changeMode(Assistant& assistant, unsigned char mode)
    {
        // An unknown mode is an empty optional and equals no number, so the request is then made.
        // If the device is already in the mode, only the remote command is sent. Modes other than
        // 0, 5 and 6 have no request here and are ignored.
        if (mode == m_generalState.deviceMode())
            assistant.getSendMessageTools().sendRemoteCommand60(mode);
        else if (mode == 0)
            m_generalState.requestVoiceState(false);
        else if (mode == 5)
            m_generalState.requestMultiState(false);
        else if (mode == 6)
            m_generalState.requestDemoState(false);
    }

    void answerStoreCompareFlag(Assistant& assistant)
    {
        // Generic because voice and multi keep their parameters in different sets. The flag counts
        // as on if either the edit mode is compared or the stored flag is 1.
        const auto answer = [&](const auto& parameters, unsigned mode, unsigned flag) {
            const bool isOn = parameters.getValue(mode) == EditMode_Compared || parameters.getValue(flag) == 1;
            assistant.getSendMessageTools().sendStoreCompareFlag(isOn);
        };
        // The voice's flag is read from part 0. In any state other than voice or multi, no answer
        // is sent.
        if (m_generalState.isVoiceState())
            answer(assistant.getAdditionalModel().voice.parts[0].param8, AdditionalVoicePartParam8::kModeEditCompare,
                   AdditionalVoicePartParam8::kStoreCompareFlag);
        else if (m_generalState.isMultiState())
            answer(assistant.getAdditionalModel().multi.param8, AdditionalMultiParam8::kModeEditCompare,
                   AdditionalMultiParam8::kStoreCompareFlag);
    }

    GeneralStateManagementTool& m_generalState;
};

// The part that received controllers and voice parameters are for.
class CurrentPartHandler : public MIDIBase {
public:
    JOB::Result parameterChange(Assistant& assistant, const Address& address, Data data) override
    {
        if (address != kCurrentPart || data.empty())
            return JOB::Success;
        assistant.setReceivedPart(data[0]);
        // A change is answered just like a request, with the part that receivedVoicePart reports
        // after the new one is set.
        return request(assistant, address);
    }

    JOB::Result request(Assistant& assistant, const Address& address) override
    {
        if (address == kCurrentPart)
            assistant.getSendMessageTools().sendCurrentPartSelect(receivedVoicePart(assistant));
        return JOB::Success;
    }
};

// The favourite marks of a bank's voices. The low byte of the address is the program number.
class FavoriteHandler : public MIDIBase {
public:
    explicit FavoriteHandler(unsigned bank) : m_bank(bank) {}

    JOB::Result parameterChange(Assistant& assistant, const Address& address, Data data) override
    {
        int result = 0;
        // The program has to exist in the bank: bank 13 has 64 voices, so a low byte of 63 is
        // accepted and 64 is not. The flag may not exceed the highest known one. If a check fails,
        // no mark is set.
        if (!data.empty() && data[0] <= ContSrv::ContFavoriteFlag_Second && address.low < voiceProgramNumberSum[m_bank])
            result = assistant.getWork()->setContentFavoriteFlag(ContSrv::ContType_Voice,
                                                                 JobTools::getVoiceContentNumber(m_bank, address.low),
                                                                 ContSrv::_ContFavoriteFlag(data[0]), true);
        // A failure is only logged; the sender's message still counts as handled.
        if (result != ContSrv::ContSrvResult_Success)
            UDebug::dumpDummy("<< CMA >> Work::setContentFavoriteFlag Error (Result=%d)\n", result);
        return JOB::Success;
    }
    // Takes the request as handled without sending the marks.
    JOB::Result request(Assistant&, const Address&) override { return JOB::Success; }

private:
    // Index into both favoriteBanks and voiceProgramNumberSum, so it stays between 0 and 14.
    unsigned m_bank;
};

} // namespace

// The general state is kept by reference in the mode handler, so it has to live as long as the
// holder uses that handler.
void addOperationHandlers(SystemExclusiveHolder& holder, GeneralStateManagementTool& generalState)
{
    // This handler and the next are added for a whole high byte, without a gate and without nodes
    // for the lower bytes.
    holder.addChild(kMode.high, std::make_shared<ModeHandler>(generalState));
    holder.addChild(kCurrentPart.high, std::make_shared<CurrentPartHandler>());

    // Each of these high bytes gets its own node with its own gate. The inner loop picks the
    // matching operations and sorts them in by middle and low byte; operations with another high
    // byte are not added here.
    for (const auto& [high, gate] : {std::pair(kMute.high, ModeGate::Multi),
                                     {kVoiceProgramNumber.high, ModeGate::Voice},
                                     {kStoreVoice.high, ModeGate::None}}) {
        const auto node = std::make_shared<SysExHigh>(gate);
        for (const Operation& operation : panelOperations) {
            if (operation.address.high == high)
                node->getMid(operation.address.mid)
                    .addChild(operation.address.low, std::make_shared<OperationHandler>(operation));
        }
        holder.addChild(high, node);
    }

    const auto favorites = std::make_shared<SysExHigh>(ModeGate::None);
    // One handler for each bank takes all low bytes, which are the programs. The loop's index
    // becomes the handler's bank, so the order of favoriteBanks must match the other bank tables.
    for (unsigned bank = 0; bank < favoriteBanks.size(); ++bank)
        favorites->addChild(favoriteBanks[bank].mid, std::make_shared<FavoriteHandler>(bank));
    holder.addChild(kFavoritesHigh, favorites);
}

} // namespace CMA
