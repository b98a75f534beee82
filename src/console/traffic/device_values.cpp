#include "console/traffic/device_values.h"

#include <QTimer>

#include "cma/tables/parameter_indexes.h"
#include "console/assistants/zeb_assistant.h"
#include "console/device/device_requests.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/name_map/named_values.h"

namespace {

using ZebEditorMidi::Address;
using namespace std::chrono_literals;

constexpr auto dialPause = 50ms; // longer than a dial needs from one type to the next

constexpr const CMA::MessageBlock* effects[] = {
    &CMA::messageBlocks::reverbParam16,
    &CMA::messageBlocks::chorusParam16,
    &CMA::messageBlocks::multiMasterEffectParam16,
    &CMA::messageBlocks::systemMasterEffectParam16,
    &CMA::messageBlocks::voiceInsertionAParam16,
    &CMA::messageBlocks::voiceInsertionBParam16,
};

// What changes with a value: the type of an effect brings a preset, and the preset the effect's parameters.
CMA::AddressTable broughtBy(const Address& value)
{
    using namespace CMA::EffectParam16;
    for (const CMA::MessageBlock* effect : effects) {
        for (const CMA::AddressTable& addresses : {effect->multi, effect->normalVoice, effect->drumVoice}) {
            if (addresses.empty())
                continue;
            if (addresses[kTypeLsb] == value)
                return addresses.subspan(kTemplateNumber, 1);
            if (addresses[kTemplateNumber] == value)
                return addresses.subspan(kParameter1);
        }
    }
    return {};
}

} // namespace

DeviceValues::DeviceValues(NamedValues& memory) : m_memory(memory)
{
    moveToThread(memory.editorSignals()->thread());
}

// The model fills in its own values for an effect type that was chosen at the panel. The device may have others.
bool DeviceValues::feed(std::span<const unsigned char> message)
{
    const int length = static_cast<int>(message.size());
    const std::lock_guard lock(*m_memory.mutex());
    const bool isTaken = m_memory.assistant()->feedSystemExclusive(length, message.data());
    if (ZebEditorMidi::CParameterChange().compareMessageKind(length, message.data()))
        requestSettled(broughtBy({message[5], message[6], message[7]}));
    return isTaken;
}

// Requests values when the dial that changes them rests. A slow line would need seconds for the values of all types
// that the dial runs through, and they could end up in another part that is edited meanwhile.
void DeviceValues::requestSettled(CMA::AddressTable values)
{
    if (values.empty())
        return;
    const int number = ++m_requests[values.data()];
    QTimer::singleShot(dialPause, this, [=, this] {
        const std::lock_guard lock(*m_memory.mutex());
        if (m_requests[values.data()] != number)
            return;
        for (const auto& address : values)
            sendParameterRequest(m_memory, *address);
    });
}
