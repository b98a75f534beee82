#include "console/frame/meter_notifier.h"

#include "console/device/device_requests.h"
#include "console/foundation/editor_midi_messages.h"
#include "console/name_map/named_values.h"
#include "include/device_address_names.h"

namespace {

constexpr int requestInterval = 8000;

} // namespace

CMeterNotifier::CMeterNotifier(ZebIMemAPI* memory, QObject* owner, const QString& namedAddress, int channel,
                               const char* slot)
    : CSimpleNotifier(owner), m_memory(dynamic_cast<NamedValues&>(*memory))
{
    connect(&m_requestTimer, &QTimer::timeout, this, &CMeterNotifier::postMeterRequest);
    connect(m_memory.editorSignals(), &EditorSignals::meterLevelReceived, this, &CMeterNotifier::receiveMIDI);
    Create(m_memory, owner, namedAddress, channel, slot, this);
    Create(m_memory, this, "00kEditorState/kOnline", 0, SLOT(updateOnline()));
}

CMeterNotifier::~CMeterNotifier() = default;

void CMeterNotifier::applyConnection(int channel)
{
    CSimpleNotifier::applyConnection(channel);
    start();
}

std::optional<ZebEditorMidi::Address> CMeterNotifier::meterAddress() const
{
    constexpr ValueAddress insertion{"kVoiceInsertionBlockMeter/kLevelMeter"};
    const ValueAddress level(element, parameter);
    if (level == "kMultiMasterEffectMeter/kLevelMeter")
        return DeviceAddress::kMasterEffectMeter;
    if ((level == insertion || level == insertion.ofElement(1)) && channel >= 0)
        return (level == insertion ? DeviceAddress::kInsertionAMeter : DeviceAddress::kInsertionBMeter)
            .plusMid(channel);
    return std::nullopt;
}

void CMeterNotifier::start()
{
    m_requestTimer.stop();
    if (!meterAddress())
        return;
    postMeterRequest();
    m_requestTimer.start(requestInterval);
}

void CMeterNotifier::postMeterRequest()
{
    const auto address = meterAddress();
    if (address && m_memory.isOnline())
        sendParameterRequest(m_memory, *address);
}

void CMeterNotifier::updateOnline()
{
    if (m_memory.isOnline()) {
        start();
    } else {
        stop();
        setValue(0);
    }
}

void CMeterNotifier::receiveMIDI(int length, BYTE* message)
{
    const auto address = meterAddress();
    ZebEditorMidi::CParameterChange meter;
    if (!address || length < 11)
        return;
    meter.setAddress(*address);
    if (meter.compareAddress(length, message))
        setValue(message[8] + 256 * message[9]);
}
