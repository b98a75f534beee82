#pragma once

#include <atomic>
#include <functional>

#include <QList>

#include "com/api.h"
#include "console/assistants/stored_voice.h"
#include "memapi/editor_interface.h"

class NamedValues;
struct EditorCore;

// Stores what people have made: voices in their banks, here and in the device, and what the device plays in the device.
class KV_API SoundStore {
public:
    explicit SoundStore(EditorCore& core);

    // As ZebIMemAPI has them.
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

    void noteGlobalStored();                                                 // at the panel
    void takeMissingVoice(const VoiceSlot& place, const StoredVoice& voice); // of the device, where there is none here
    bool hasJustStored(const VoiceSlot& place) const { return m_justStored.load() == place; }

private:
    void noteUneditedVoicesStored();
    void noteUserVoicesChanged(int bankIndex);
    void noteUserVoiceWritten(int bankIndex, int number); // which the device gets with sendQueuedContent()
    bool fetchMissingVoice(const VoiceSlot& place);
    HRESULT storePlayedVoice(int part, int bankIndex, int program, const std::function<bool()>& store);

    EditorCore& m_core;
    NamedValues& m_memory;
    std::atomic<VoiceSlot> m_justStored; // that a part turns to, and the device has just got from here
};
