#pragma once

#include <optional>

#include <QByteArray>

#include "console/device/sound_hashes.h"

class CSyncManager;
class EditorDocument;
class NamedValues;
struct EditorCore;

// Remembers what the editor had before a transfer. What differs at the end decides which marks and undo steps go, what
// the document's file lacks, and what is known of the device.
class BeforeTransfer {
public:
    BeforeTransfer(EditorCore& core, EditorDocument& document);

    void begin();
    void noteVoicesToReplace(); // The transfer may replace voices that only the editor has.
    bool hasBegun() const { return m_heard.has_value(); }
    void end(const CSyncManager& transfer, bool isWhole, DeviceBlocks apartInMixing);

private:
    void noteVoices(const CSyncManager& transfer);

    EditorCore& m_core;
    NamedValues& m_memory;
    EditorDocument& m_document;
    std::optional<SoundHashes> m_heard; // the editor's sounds; set only while a transfer runs
    SoundHashes m_stored;               // what the device had stored, as far as the editor knew
    DeviceBlocks m_notPlayedByDevice;   // blocks of m_heard that the device did not play
    QByteArray m_voicesToReplace;       // hash of the user's voices; empty if none can get lost
    int m_panelActionSum = 0;
    int m_settingsEdited = 0;
};
