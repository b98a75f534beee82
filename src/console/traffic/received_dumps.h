#pragma once

#include <optional>
#include <span>

#include "console/device/arriving_sounds.h"
#include "console/sync/start_rule.h"
#include "console/traffic/damage_message.h"
#include "console/traffic/received_files.h"
#include "console/traffic/received_voices.h"
#include "include/device_address.h"

class AfterSleep;
class BulkTransfer;
class EditorDocument;
class NamedValues;
struct EditorCore;

// Takes what the device dumps: sounds, settings, favourites and stored voices. A sound comes as many dumps between a
// header and a footer, other contents as one dump each. Any of them may get damaged or lost on its way.
class ReceivedDumps {
public:
    ReceivedDumps(EditorCore& core, EditorDocument& document, AfterSleep& afterSleep);

    void receive(std::span<const unsigned char> dump);
    void noteChange() { m_last.reset(); } // Notes a parameter change. After it, the same footer ends a new sound.
    void storeFiles() { m_files.storeWithoutEnd(); } // Stores the files that have come. Call it when no messages wait.

private:
    using Address = ZebEditorMidi::Address;
    struct Dump {
        std::span<const unsigned char> bytes;
        bool isDamaged = false;
        std::optional<ArrivingSounds::Arrival> arrival; // set if the sound has been judged already
        Address address() const;
    };

    void take(const Dump& dump);
    ArrivingSounds::Arrival judge(const Dump& dump);
    bool takeOtherContent(const Dump& dump, bool isRequested);
    bool withhold(std::span<const unsigned char> file);
    void feedWaitingVoices(); // Takes the voices that a synchronisation had to let wait.
    bool feed(std::span<const unsigned char> dump);
    void endReply(const Address& end, ArrivingSounds::Arrival arrival, bool isTaken);
    std::optional<int> partThatGets(const Address& voiceEnd) const;

    void requestMissingVoice(int part);
    bool isMissingVoice(const Address& file) const;
    void takeMissingVoice(const Dump& dump);

    EditorCore& m_core;
    NamedValues& m_memory;
    BulkTransfer& m_transfer;
    AfterSleep& m_afterSleep;
    const StartRule m_rule;
    ReceivedFiles m_files;
    ReceivedVoices m_voices;
    DamageMessage m_damageMessage;
    std::optional<Address> m_last; // address of the last dump; empty if a parameter change has come since
    // True while a sound arrives that the user sends at the panel, or that another program has asked for. What it
    // changes counts as edited.
    bool m_isUnasked = false;
};
