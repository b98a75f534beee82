#pragma once

#include <algorithm>
#include <array>

#include <QStringList>

#include "com/api.h"
#include "console/assistants/stored_voice.h"
#include "include/transfer_types.h"
#include "memapi/editor_interface.h"

class EditorDocument;
class NamedValues;
struct EditorCore;

// One thing that a start brings into step, and in which direction.
struct SyncRow {
    int direction = 2; // ZebEditorMidi::SyncDirection, or none
    bool enabled = false;

    bool isFetched() const { return enabled && direction == ZebEditorMidi::DeviceToPc; }
    bool isSent() const { return enabled && direction == ZebEditorMidi::PcToDevice; }
};

// All that a start brings into step, as a window shows it, the preferences keep it, and a transfer works it off.
struct KV_API SyncRows : std::array<SyncRow, 8> {
    enum Row { Global, Sound, Voices, FirstUserBank }; // Data Sync has a row for each bank, in the place of Voices.

    static SyncRows ofPreferences(NamedValues& memory);
    bool isAnyOn() const { return std::ranges::any_of(*this, &SyncRow::enabled); }
    bool isAnyFetched() const { return std::ranges::any_of(*this, &SyncRow::isFetched); }
};

// What the user has accepted by clicking Start. A start without a click replaces no sound that exists only once.
struct SyncAgreement {
    bool isClicked = false;
    bool replacesSound = false; // that of the editor
    bool replacesVoices = false;
    bool areVoicesOfDocument = false; // No question has named these voices, so they stay if the device was reset.
};

// Says what a start may replace: nothing that exists only once, unless the user has read its name and agreed. All
// windows and transfers ask here. It has no state, so whoever asks has one.
class KV_API StartRule {
public:
    StartRule(EditorCore& core, const EditorDocument& document);

    // What a window says before the user clicks Start.
    QString notice(const SyncRows& rows) const;          // beside the button; empty if nothing gets lost
    QStringList ownReplaced(const SyncRows& rows) const; // named by the question of Auto Sync; none if it isn't asked
    QString howToKeepOwn(const SyncRows& rows) const;    // advised by that question
    QStringList ownFetched(const SyncRows& rows) const;  // named by the question of Data Sync
    SyncAgreement agreement() const;                     // with a click now

    // What may happen without a click.
    bool mayBeginUnasked() const;
    bool mayFollowPanel() const; // The editor takes the sound that was chosen there.
    bool mayFollowPanel(int mixingVoice, const StoredVoice& voice) const;

    // What happens to the editor's voices.
    bool losesOwnVoices(const SyncRows& rows) const;
    bool mayReplace(const VoiceSlot& place, const StoredVoice& voice, const SyncAgreement& agreement,
                    bool wasReset) const;                                     // by a voice of the device
    bool mayReplaceInDevice(int mixingVoice, const StoredVoice& voice) const; // the device's voice of the mixing

    // The name of a row, if the editor has something there that the device lacks; else empty.
    QString onlyInEditor(SyncRows::Row row, bool sendsSound = false) const;

private:
    bool isOnlyInEditor(SyncRows::Row row, bool sendsSound) const;
    bool isVoiceModeCompared(bool sendsSound) const;
    QString replaced(SyncRows::Row row, const SyncRows& rows) const;

    EditorCore& m_core;
    NamedValues& m_memory;
    const EditorDocument& m_document;
};
