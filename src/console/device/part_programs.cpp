#include "console/device/part_programs.h"

#include <algorithm>

#include "console/assistants/image_values.h"
#include "console/assistants/zeb_assistant.h"
#include "console/device/device_requests.h"
#include "console/device/voice_changes.h"
#include "console/name_map/named_values.h"
#include "include/device_address_names.h"

using namespace DeviceAddress;
using ZebEditorMidi::Address;

namespace {

constexpr ValueAddress firstArpeggioType{"kArpeggioPartParam16/kAssignTypeSf1"};
constexpr int arpeggioTypeSum = 5;

bool isDataByte(int value)
{
    return value >= 0 && value <= 0x7F;
}

} // namespace

ProgramOfPart PartPrograms::of(int part)
{
    ProgramOfPart program;
    std::ranges::transform(programAddresses, program.begin(),
                           [&](ValueAddress address) { return m_memory.value(address, part); });
    return program;
}

ProgramOfPart PartPrograms::in(const QByteArray& multi, int part)
{
    ProgramOfPart program;
    std::ranges::transform(programAddresses, program.begin(), [&](ValueAddress address) {
        const TMemLeaf leaf = m_memory.leafFromAddress(address.element, address.parameter, static_cast<short>(part));
        return static_cast<unsigned char>(multi[placeInImage(leaf)]);
    });
    return program;
}

HRESULT PartPrograms::change(int part, const ProgramOfPart& program, bool wait, bool force)
{
    if (!ZebAssistant::isPart(part) || !std::ranges::all_of(program, isDataByte))
        return E_FAIL;
    const auto writeModel = [&] {
        for (std::size_t i = 0; i < program.size(); ++i)
            m_memory.setValue(programAddresses[i], program[i], part);
    };

    const bool online = m_memory.isOnline();
    if (!force && (!online || m_memory.isOutputSuspended())) {
        writeModel(); // it has the voice at once
        return S_OK;
    }
    if (!m_memory.MAPI_prefs())
        return E_FAIL;

    m_changes.setDumpAwaited(part, false); // a dump that is still on its way has the voice before
    if (program == of(part))
        m_changes.replyTimeoutElapsed(part); // Forgets that an arpeggio chose it, so that the device's report counts.
    m_changes.begin(part);
    const bool voiceMode = m_memory.isVoiceMode();
    const auto send = [&](const Address& ofVoice, const Address& ofPart, int value) {
        return sendChangeRequest(m_memory, (voiceMode ? ofVoice : ofPart).plusMid(part),
                                 {static_cast<unsigned char>(value)});
    };
    send(kVoiceBankSelectMsb, kPartBankSelectMsb, program[0]);
    send(kVoiceBankSelectLsb, kPartBankSelectLsb, program[1]);
    const HRESULT sent = send(kVoiceProgramNumber, kPartProgramNumber, program[2]);
    if (!online) {
        writeModel();
        m_changes.end(part);
    } else if (wait && !m_changes.wait(part)) {
        return E_FAIL;
    }
    return sent;
}

HRESULT PartPrograms::arpeggioTypeAddress(int subFunction, short* element, short* parameter)
{
    *element = firstArpeggioType.element;
    if (subFunction < 0 || subFunction >= arpeggioTypeSum)
        return E_FAIL;
    *parameter = firstArpeggioType.next(subFunction).parameter;
    return S_OK;
}

HRESULT PartPrograms::setArpeggioType(int part, int subFunction, int number)
{
    if (!ZebAssistant::isPart(part) || subFunction < 0 || subFunction >= arpeggioTypeSum)
        return E_FAIL;
    if (!m_memory.isOnline())
        return m_memory.setValue(firstArpeggioType.next(subFunction), number, part);

    Address first = kPartArpeggioType.plusMid(part);
    if (m_memory.isVoiceMode())
        first = m_memory.value("kVoiceCommon/kType") != 0 ? kDrumVoiceArpeggioType : kVoiceArpeggioType;
    return sendChangeRequest(
        m_memory, first.plusLow(2 * subFunction),
        {static_cast<unsigned char>(number >> 7 & 0x7F), static_cast<unsigned char>(number & 0x7F)});
}
