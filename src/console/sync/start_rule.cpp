#include "console/sync/start_rule.h"

#include <algorithm>
#include <vector>

#include <QCoreApplication>

#include "cma/models/voice_banks.h"
#include "console/assistants/bulk_assistant.h"
#include "console/documents/editor_document.h"
#include "console/library/editor_core.h"
#include "console/sync/sync_steps.h"
#include "include/device_address_names.h"
#include "include/preferences.h"

using ZebEditorMidi::DeviceToPc;
using ZebEditorMidi::PcToDevice;

namespace {

// The texts of the windows, as translations know them.
QString ofSetup(const char* text)
{
    return QCoreApplication::translate("SetupUpper", text);
}

QString ofQuestion(const char* text)
{
    return QCoreApplication::translate("SyncDialog", text);
}

int featureOf(int row)
{
    return row == SyncRows::Global  ? syncSteps::GlobalBulk
           : row == SyncRows::Sound ? syncSteps::SoundBulk
                                    : syncSteps::AllVoices + row - SyncRows::Voices;
}

// The features that bring voices in this direction.
std::vector<int> banksOf(const SyncRows& rows, ZebEditorMidi::SyncDirection direction)
{
    std::vector<int> features;
    for (int row = SyncRows::Voices; row < int(rows.size()); ++row) {
        if (rows[row].enabled && rows[row].direction == direction)
            features.push_back(featureOf(row));
    }
    return features;
}

// What the user has made in these banks: "voices", or only "favorites". Empty if it is nothing.
QString nameOfOwn(EditorCore& core, const std::vector<int>& features)
{
    const std::lock_guard lock(*core.memory.mutex());
    QString name;
    for (const int feature : features) {
        for (const int type : syncSteps::bulkTypes(feature, core.memory.isVoiceMode())) {
            for (const auto& [place, kind] : core.memory.assistant()->bulk().requestsOf(type)) {
                if (core.transfer.isBlankInEditor(place))
                    continue;
                if (place.high != DeviceAddress::kFavoritesHigh)
                    return "voices";
                name = "favorites";
            }
        }
    }
    return name;
}

} // namespace

SyncRows SyncRows::ofPreferences(NamedValues& memory)
{
    constexpr int preferences[] = {Preference::syncGlobal, Preference::syncSound, Preference::syncVoices};
    SyncRows rows;
    for (int row = 0; row < int(std::size(preferences)); ++row) {
        const bool fromDevice = memory.preference(preferences[row] + 1) != 0;
        rows[row] = {fromDevice ? DeviceToPc : PcToDevice, memory.preference(preferences[row]) != 0};
    }
    return rows;
}

StartRule::StartRule(EditorCore& core, const EditorDocument& document)
    : m_core(core), m_memory(core.memory), m_document(document)
{
}

// Whether voice mode is compared. The device's mode counts, since the editor follows it, but if the device gets the
// editor's sound, the editor's mode does.
bool StartRule::isVoiceModeCompared(bool sendsSound) const
{
    const std::lock_guard lock(*m_memory.mutex());
    const int mode = m_memory.value("kEditorState/kModeOnHardwareSide");
    const bool isFollowed =
        !sendsSound && !m_core.chosenMode.isUnconfirmed() && (mode == VoiceMode || mode == MultiMode);
    return isFollowed ? mode == VoiceMode : m_memory.isVoiceMode();
}

// If the device was reset some time ago, a transfer looks at its voices before the user is asked about the editor's.
bool StartRule::isOnlyInEditor(SyncRows::Row row, bool sendsSound) const
{
    const VoicesInDevice& voices = m_core.device.voices;
    if (row == SyncRows::Voices)
        return voices.areMissing() && voices.state() != VoicesInDevice::WereGone;
    // It isn't known yet what the chosen device has. So all counts as missing there, if the user has edited or opened
    // something.
    if (m_memory.preference(Preference::hasStandInDevice) != 0
        && (m_memory.value("kEditFlag/kAll") != 0 || !m_document.DSL_documentPath().isEmpty()))
        return true;
    const std::lock_guard lock(*m_memory.mutex());
    const bool voiceMode = isVoiceModeCompared(sendsSound);
    const DeviceBlocks blocks =
        row == SyncRows::Sound ? KnownDevice::sound(voiceMode) : KnownDevice::settings(voiceMode);
    return (blocks & m_core.device.blocksNotPlayed()).any();
}

QString StartRule::onlyInEditor(SyncRows::Row row, bool sendsSound) const
{
    return isOnlyInEditor(row, sendsSound) ? syncSteps::name(featureOf(row), isVoiceModeCompared(sendsSound)) : "";
}

QString StartRule::replaced(SyncRows::Row row, const SyncRows& rows) const
{
    const bool isAnythingHere = row != SyncRows::Voices || !nameOfOwn(m_core, {syncSteps::AllVoices}).isEmpty();
    return rows[row].isFetched() && isAnythingHere ? onlyInEditor(row, rows[SyncRows::Sound].isSent()) : QString();
}

// Names only what can't be brought back. Which voices the device has stored is unknown, but they are replaced only
// where the editor has voices to send.
QString StartRule::notice(const SyncRows& rows) const
{
    QStringList names{replaced(SyncRows::Global, rows), replaced(SyncRows::Sound, rows),
                      replaced(SyncRows::Voices, rows)};
    const auto addVoices = [&](const std::vector<int>& banks, const QString& text) {
        const QString own = nameOfOwn(m_core, banks);
        names += own.isEmpty() ? QString() : text.arg(own);
    };
    if (!rows[SyncRows::Voices].enabled && m_core.device.voices.areMissing())
        addVoices(banksOf(rows, DeviceToPc), ofSetup("%1 of the editor"));
    addVoices(banksOf(rows, PcToDevice), ofSetup("%1 of the device"));
    names.removeAll(QString());
    return names.isEmpty() ? QString() : ofSetup("Start replaces: %1").arg(names.join(", "));
}

// Names saved sounds, too, since the next "Save" would replace them in the document's file. Voices that came with a
// document are left out. Otherwise opening one song after the other would ask about the voices of each.
QStringList StartRule::ownReplaced(const SyncRows& rows) const
{
    QStringList names{replaced(SyncRows::Global, rows), replaced(SyncRows::Sound, rows)};
    if (m_core.device.voices.state() != VoicesInDevice::OfDocument)
        names += replaced(SyncRows::Voices, rows);
    names.removeAll(QString());
    return names;
}

// Sends the sound, and the settings if they are named. The voices of the user banks only go along if the device was
// found to have no others in their places.
SyncRows StartRule::sendingOwn(SyncRows rows) const
{
    if (m_core.device.voices.state() == VoicesInDevice::GoneFromDevice) {
        std::fill_n(rows.begin(), int(SyncRows::FirstUserBank), SyncRow{PcToDevice, true});
        return rows;
    }
    const bool areSettingsNamed = !replaced(SyncRows::Global, rows).isEmpty();
    rows[SyncRows::Global] = {PcToDevice, areSettingsNamed || rows[SyncRows::Global].isSent()};
    rows[SyncRows::Sound].direction = PcToDevice;
    rows[SyncRows::Voices] = {DeviceToPc, false};
    return rows;
}

QString StartRule::sendingNotice(const SyncRows& rows) const
{
    const bool voiceMode = m_memory.isVoiceMode();
    const SyncRows sent = sendingOwn(rows);
    const bool sendsVoices = sent[SyncRows::Voices].isSent();
    if (!sendsVoices && sent[SyncRows::Sound].isSent()
        && isVoiceModeCompared(rows[SyncRows::Sound].isSent()) != voiceMode)
        return {}; // The device is in the other mode, and would get another sound than it plays.
    QStringList names;
    for (const auto row : {SyncRows::Global, SyncRows::Sound}) {
        if (sent[row].isSent())
            names += syncSteps::name(featureOf(row), voiceMode);
    }
    if (names.isEmpty())
        return {};
    if (sent[SyncRows::Sound].isSent() && !voiceMode)
        names += ofQuestion("earlier versions of your voices in \"Mixing\"");
    if (sendsVoices && m_core.transfer.hasFavorites())
        names += ofQuestion("favorites");
    return ofQuestion("\"Send Mine\" sends yours to the device instead, and replaces there: %1. What nobody has stored "
                      "there is lost, so store yours afterwards.")
        .arg(names.join(", "));
}

// Without a copy, names all that is fetched, even if the device has the same.
QStringList StartRule::ownFetched(const SyncRows& rows, bool isCopyKept) const
{
    if (isCopyKept)
        return {};
    QStringList names;
    for (int row = 0; row < int(rows.size()); ++row) {
        if (rows[row].isFetched() && (row < SyncRows::Voices || !nameOfOwn(m_core, {featureOf(row)}).isEmpty()))
            names += syncSteps::name(featureOf(row), m_memory.isVoiceMode());
    }
    return names;
}

SyncAgreement StartRule::agreement(bool sendsOwn) const
{
    const bool areOfDocument = m_core.device.voices.state() == VoicesInDevice::OfDocument
                               && nameOfOwn(m_core, {syncSteps::AllVoices}) == "voices";
    const auto replaces = [this](SyncRows::Row row) { return isOnlyInEditor(row, false); };
    return {.replacesInDevice = !sendsOwn,
            .replacesSound = replaces(SyncRows::Sound),
            .replacesVoices = replaces(SyncRows::Voices),
            .replacesSettings = replaces(SyncRows::Global),
            .areVoicesOfDocument = areOfDocument,
            .sendsOwn = sendsOwn};
}

int StartRule::panelActionSum() const
{
    return m_core.device.panelActionSum();
}

// The device gets the user's voices only with a click.
bool StartRule::mayBeginUnasked() const
{
    const SyncRows rows = SyncRows::ofPreferences(m_memory);
    const auto losesOwn = [&](SyncRows::Row row) {
        return rows[row].isFetched() && isOnlyInEditor(row, rows[SyncRows::Sound].isSent());
    };
    return m_memory.value("kEditorState/kOnline") != Offline && !m_document.isUntouched()
           && !m_memory.preference(Preference::hasStandInDevice) && !losesOwn(SyncRows::Global)
           && !losesOwn(SyncRows::Sound) && !(rows[SyncRows::Voices].enabled && m_core.device.voices.areMissing());
}

bool StartRule::mayFollowPanel() const
{
    return m_document.isUntouched() || !m_core.device.isAnyOnlyInEditor(KnownDevice::sound(m_memory.isVoiceMode()));
}

// A multi brings the voices of its mixing along. Those of the editor may exist only there, so one is replaced only if
// the device surely had it, or if nothing gets lost.
bool StartRule::mayFollowPanel(int mixingVoice, const StoredVoice& voice) const
{
    const VoiceSlot place{int(CMA::mixingVoiceBank), mixingVoice};
    return !m_core.device.mayPlayAnother(KnownDevice::mixingVoice(mixingVoice)) || m_core.banks.isUnused(place)
           || m_core.banks.voice(place).data == voice.data;
}

bool StartRule::losesOwnVoices(const SyncRows& rows) const
{
    return m_core.device.voices.areMissing() && nameOfOwn(m_core, banksOf(rows, DeviceToPc)) == "voices";
}

bool StartRule::mayReplace(const VoiceSlot& place, const StoredVoice& voice, const SyncAgreement& agreement,
                           bool wasReset) const
{
    if (wasReset && agreement.areVoicesOfDocument)
        return false;
    const bool isOfMixing = place.bank == int(CMA::mixingVoiceBank);
    const StoredVoice own = m_core.banks.voice(place);
    const bool isAgreed = isOfMixing ? agreement.replacesSound : agreement.replacesVoices;
    const bool wasInDevice =
        isOfMixing ? (m_core.device.missingMixingVoices() & KnownDevice::mixingVoice(place.program)).none()
                   : !m_core.device.voices.areMissing();
    const bool isNewer = wasInDevice && plainName(voice) == plainName(own);
    return isAgreed || isNewer || voice.data == own.data || m_core.banks.isUnused(place);
}

bool StartRule::mayReplaceInDevice(int mixingVoice, const StoredVoice& voice) const
{
    return hasInitialName(voice) || m_core.device.hadMixingVoice(mixingVoice, voice);
}
