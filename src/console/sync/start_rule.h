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
    int direction = 2; // a ZebEditorMidi::SyncDirection, or 2 for none
    bool enabled = false;

    bool isFetched() const { return enabled && direction == ZebEditorMidi::DeviceToPc; }
    bool isSent() const { return enabled && direction == ZebEditorMidi::PcToDevice; }
};

// All that a start brings into step, as a window shows it, the preferences keep it, and a transfer works it off.
struct KV_API SyncRows : std::array<SyncRow, 8> {
    enum Row { Global, Sound, Voices, FirstUserBank }; // Data Sync has a row for each bank instead of Voices.

    static SyncRows ofPreferences(NamedValues& memory);
    bool isAnyOn() const { return std::ranges::any_of(*this, &SyncRow::enabled); }
    bool isAnyFetched() const { return std::ranges::any_of(*this, &SyncRow::isFetched); }
};

// What the user has accepted by clicking Start. A start without a click replaces no sound that exists only once.
struct SyncAgreement {
    bool replacesInDevice = false;    // the device's own voices
    bool replacesSound = false;       // the editor's sound
    bool replacesVoices = false;      // the editor's voices
    bool replacesSettings = false;    // the editor's global settings
    bool areVoicesOfDocument = false; // The user was not asked about them, so they stay if the device was reset.
    bool sendsOwn = false;            // "Send Mine": the editor only looks at the device's voices.
};

// Says what a start may replace. The last copy of a sound is replaced only if the user has read its name and agreed.
// All windows and transfers ask here. A StartRule has no state, so each of them has its own.
class KV_API StartRule {
public:
    StartRule(EditorCore& core, const EditorDocument& document);

    // What a window says before the user clicks Start.
    QString notice(const SyncRows& rows) const;          // text beside the button; empty if nothing gets lost
    QStringList ownReplaced(const SyncRows& rows) const; // names for the question of Auto Sync; empty: ask nothing
    // For the button "Send Mine" in that question. sendingNotice() says what the button does; empty: there is none.
    // sendingOwn() returns the rows that it starts with.
    QString sendingNotice(const SyncRows& rows) const;
    SyncRows sendingOwn(SyncRows rows) const;
    // Names for the question of Data Sync; empty: ask nothing. isCopyKept: "Before Start" has what is replaced.
    QStringList ownFetched(const SyncRows& rows, bool isCopyKept) const;
    SyncAgreement agreement(bool sendsOwn = false) const; // what the user accepts with a click now
    int panelActionSum() const;                           // as in KnownDevice

    // What may happen without a click.
    bool mayBeginUnasked() const;
    bool mayFollowPanel() const; // The editor may take the sound that was chosen at the panel.
    bool mayFollowPanel(int mixingVoice, const StoredVoice& voice) const;

    // What happens to the editor's voices.
    bool losesOwnVoices(const SyncRows& rows) const;
    // Whether this voice of the device may take the place.
    bool mayReplace(const VoiceSlot& place, const StoredVoice& voice, const SyncAgreement& agreement,
                    bool wasReset) const;
    // Whether the editor's voice of the mixing may replace this one in the device.
    bool mayReplaceInDevice(int mixingVoice, const StoredVoice& voice) const;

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
