#pragma once

#include <optional>

#include <QByteArray>

#include "console/device/sound_hashes.h"

class CSyncManager;
class EditorDocument;
class NamedValues;
struct EditorCore;

// What the editor had before a transfer. The end is compared with it: which marks and undo steps go, what the
// document's file lacks now, and what is known of the device.
class BeforeTransfer {
public:
    BeforeTransfer(EditorCore& core, EditorDocument& document);

    void begin();
    void noteStateOfDevice();   // which it has told by now, and is no change of people's
    void noteVoicesToReplace(); // which only the editor has
    bool hasBegun() const { return m_heard.has_value(); }
    void end(const CSyncManager& transfer, bool isWhole, DeviceBlocks leftToDevice);

private:
    QByteArray unmarkedDocument();
    void unmarkSameSounds();
    void noteVoices(const CSyncManager& transfer);

    EditorCore& m_core;
    NamedValues& m_memory;
    EditorDocument& m_document;
    std::optional<SoundHashes> m_heard; // while a transfer runs
    DeviceBlocks m_notPlayedByDevice;   // which of these sounds only the editor had
    QByteArray m_voicesToReplace;       // as hash
    QByteArray m_unmarked;              // the document, if it had no mark of changes
    int m_panelActionSum = 0;
    int m_settingsEdited = 0;
};
