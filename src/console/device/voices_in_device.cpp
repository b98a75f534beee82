#include "console/device/voices_in_device.h"

#include <algorithm>
#include <functional>
#include <iterator>
#include <mutex>
#include <string_view>

#include <QStringList>

#include "console/device/sound_hashes.h"
#include "console/name_map/named_values.h"
#include "include/preferences.h"

namespace {

// The states as projects keep them, by their values. States with the same word differ in what other voices the device
// has. That isn't known any more when a project is read, so the first of them is taken.
constexpr std::string_view stateWords[] = {"", "gone", "gone", "document", "voices"};

std::string_view wordOf(VoicesInDevice::State state)
{
    return stateWords[std::min(state, VoicesInDevice::InDevice)];
}

VoicesInDevice::State stateOf(const QString& word)
{
    const auto* found = std::ranges::find(stateWords, word.toStdString());
    return VoicesInDevice::State(std::min(found - stateWords, std::ssize(stateWords) - 1));
}

// The places of the user banks that are as wanted.
std::set<VoiceSlot> userPlaces(const std::function<bool(const VoiceSlot&)>& isWanted)
{
    std::set<VoiceSlot> places;
    for (int bank = 0; bank < int(CMA::mixingVoiceBank); ++bank) {
        for (int program = 0; CMA::isUserBank(bank) && program < int(CMA::voiceProgramNumberSum[bank]); ++program) {
            if (isWanted({bank, program}))
                places.insert({bank, program});
        }
    }
    return places;
}

} // namespace

VoicesInDevice::State VoicesInDevice::state() const
{
    const std::lock_guard lock(*m_memory.mutex());
    const bool isChanged = m_state == OfDocument && hashOfUserVoices(m_banks) != m_document;
    return isChanged ? OnlyInEditor : m_state.load();
}

bool VoicesInDevice::areMissing() const
{
    return m_memory.preference(Preference::hasStandInDevice) != 0 || isAnyMissing();
}

bool VoicesInDevice::mayDiffer(const VoiceSlot& place) const
{
    const State state = m_state;
    return state == OthersWhereBlank ? m_banks.isUnused(place) : state != Same;
}

// A device that was reset still lacks all voices. But where the editor has only now got one, it may have another.
void VoicesInDevice::noteMissing()
{
    noteMayHaveOthers();
    if (!isAfterReset())
        m_state = OnlyInEditor;
}

void VoicesInDevice::noteMissing(int bankIndex)
{
    if (bankIndex != int(CMA::mixingVoiceBank))
        noteMissing();
}

void VoicesInDevice::noteDocument()
{
    const std::lock_guard lock(*m_memory.mutex());
    m_document = hashOfUserVoices(m_banks);
    noteMayHaveOthers();
    if (!isAfterReset())
        m_state = OfDocument;
}

void VoicesInDevice::forgetDocument()
{
    const std::lock_guard lock(*m_memory.mutex());
    m_document.clear();
}

void VoicesInDevice::noteMayHaveOthers()
{
    for (auto [known, next] : {std::pair{Same, InDevice}, {OthersWhereBlank, InDevice}, {GoneFromDevice, WereGone}})
        m_state.compare_exchange_strong(known, next);
}

void VoicesInDevice::noteOtherDevice()
{
    if (!isAnyMissing())
        m_state = OnlyInEditor;
}

void VoicesInDevice::noteLookedAt(bool areBlank)
{
    noteOtherDevice();
    if (areBlank)
        m_state = GoneFromDevice;
    else if (isAfterReset())
        m_state = OfDocument; // state() finds out whether the document really has them
}

std::set<VoiceSlot> VoicesInDevice::places() const
{
    const std::lock_guard lock(*m_memory.mutex());
    return m_places;
}

std::set<VoiceSlot> VoicesInDevice::placesOfBoth() const
{
    const std::lock_guard lock(*m_memory.mutex());
    std::set<VoiceSlot> places = userPlaces([this](const auto& place) { return !m_banks.isUnused(place); });
    places.insert(m_places.begin(), m_places.end());
    return places;
}

void VoicesInDevice::noteStored(const VoiceSlot& place)
{
    const std::lock_guard lock(*m_memory.mutex());
    m_places.erase(place);
    if (!hasInitialName(m_banks.voice(place)))
        m_places.insert(place);
}

// Earlier places stay while the device may have voices of its own there.
void VoicesInDevice::notePlaces(bool areOthersBlank)
{
    const std::lock_guard lock(*m_memory.mutex());
    if (areOthersBlank && m_state == Same)
        m_places.clear();
    if (!isAnyMissing())
        m_places.merge(userPlaces([this](const auto& place) { return !hasInitialName(m_banks.voice(place)); }));
}

QString VoicesInDevice::toText(bool areVoicesUnsent) const
{
    const std::lock_guard lock(*m_memory.mutex());
    QStringList places;
    for (const auto& [bank, program] : m_places)
        places += QString("%1/%2").arg(bank).arg(program);
    const State next = areVoicesUnsent && !isAnyMissing() ? OnlyInEditor : m_state.load();
    return QStringList{QLatin1StringView(wordOf(next)),
                       next == OfDocument ? QString::fromLatin1(m_document) : QString(), places.join(',')}
        .join(':');
}

void VoicesInDevice::readText(const QString& text)
{
    const std::lock_guard lock(*m_memory.mutex());
    m_state = stateOf(text.section(':', 0, 0));
    m_document = text.section(':', 1, 1).toLatin1();
    m_places.clear();
    for (const QString& place : text.section(':', 2).split(',', Qt::SkipEmptyParts))
        m_places.insert({place.section('/', 0, 0).toInt(), place.section('/', 1).toInt()});
    if (m_places.empty())
        notePlaces(true); // projects of older versions have no places
}
