#pragma once

#include <atomic>
#include <functional>

#include <QList>

#include "com/api.h"
#include "console/assistants/stored_voice.h"
#include "memapi/editor_interface.h"

class NamedValues;
struct EditorCore;

// Stores voices in the user's banks, here and in the device, and has the device store its settings and its multi.
class KV_API SoundStore {
public:
    explicit SoundStore(EditorCore& core);

    // Operations of ZebIMemAPI:
    HRESULT storeGlobal();
    HRESULT storeMixing();
    HRESULT storePartVoice(int part, int bankIndex, int program);
    HRESULT storeVoice(int bankIndex, int program);
    HRESULT renameVoice(int bankIndex, int program, const QString& name);
    HRESULT writeContentData(const char* name, const QByteArray& data, int bankIndex, int number);
    HRESULT setVoiceFavorite(int bankIndex, int program, bool first, bool second);
    HRESULT clearAllFavorites();
    HRESULT mayReplaceVoices(const QList<VoiceChange>& changes);
    HRESULT mayReplacePartVoice(int part);

    void noteGlobalStored(); // The settings were stored at the panel.
    // Stores a voice of the device here if the place is unused in the editor.
    void takeMissingVoice(const VoiceSlot& place, const StoredVoice& voice);
    // True while a part changes to this place, whose voice was just stored here and sent to the device.
    bool hasJustStored(const VoiceSlot& place) const { return m_justStored.load() == place; }

private:
    void noteUneditedVoicesStored();
    void noteUserVoicesChanged(int bankIndex);
    void noteUserVoiceWritten(int bankIndex, int number); // sendQueuedContent() sends the voice.
    bool fetchMissingVoice(const VoiceSlot& place);
    HRESULT storePlayedVoice(int part, int bankIndex, int program, const std::function<bool()>& store);

    EditorCore& m_core;
    NamedValues& m_memory;
    std::atomic<VoiceSlot> m_justStored;
};
