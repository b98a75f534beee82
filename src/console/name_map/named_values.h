#pragma once

#include <atomic>

#include "console/foundation/editor_signals.h"
#include "console/name_map/editor_state.h"
#include "console/name_map/linked_values.h"
#include "model_service/model_service_memory.h"

namespace NS_Utilities {
class TDocuSaveLoad;
}

// What the editor does by itself after a change. While many values are written as a whole, SwitchedOff turns off what
// would disturb.
struct AfterChange {
    bool announcesTypeChanges = true; // off while a voice is written as a whole
    bool followsArpeggioTypes = true; // off while settings are written as a whole
    bool voicesBringArpeggios = true; // off while an arpeggio type chooses the voice
    bool mutingEndsSolo = true;       // off while a document brings mutes and solo
    bool marksEdits = true;           // off while a known sound comes back as a whole
    bool notesEdits = true;           // off while a dump arrives, which is no edit
};

// The one memory interface, as the framework's classes use it: values by their names, the preferences, and the lock and
// the operations of the interface itself.
class KV_API NamedValues : public ModelServiceMemory {
public:
    int value(ValueAddress address, int channel = 0)
    {
        return MAPI_getIndParam(address.element, address.parameter, static_cast<short>(channel), false, nullptr);
    }
    HRESULT setValue(ValueAddress address, int value, int channel = 0)
    {
        return MAPI_setIndParam(address.element, address.parameter, static_cast<short>(channel), value, 0xFFFFFFFF,
                                DefaultPostAction);
    }
    bool isOnline() { return value("kEditorState/kOnline") == Online; }

    int preference(int id); // as a number, 0 without preferences
    int deviceNumber();     // the one in the preferences; -1 without them

    EditorSignals* editorSignals() { return static_cast<EditorSignals*>(MAPI_qself()); } // none at start and end
    NS_Utilities::TDocuSaveLoad* document();                                             // the one that is open
    LinkedValues& linkedValues() { return m_linkedValues; }
    TMemLeaf leafFromAddress(short element, short parameter, short channel) override; // in the mode that is shown
    using ModelServiceMemory::deviceText;
    AfterChange& afterChange() { return m_afterChange; } // the interface's lock guards it

    // One transfer at a time has the device for itself. If the transfer is free while you hold the lock, it stays free
    // until you unlock.
    TransferHolder transferHolder() const { return m_transferHolder; }
    bool isTransferFree() const { return transferHolder() == TransferHolder::Nobody; }
    bool tryAcquireTransfer(TransferHolder holder) override;

    // While the output is suspended, the device gets no messages. See OutputPause.
    void setOutputSuspended(bool suspended) override { m_outputSuspended = suspended; }
    bool isOutputSuspended() const { return m_outputSuspended; }

protected:
    bool endTransfer(TransferHolder holder); // Returns whether this holder had the transfer.

private:
    LinkedValues m_linkedValues;
    AfterChange m_afterChange;
    std::atomic<TransferHolder> m_transferHolder = TransferHolder::Nobody;
    std::atomic<bool> m_outputSuspended = false;
};
