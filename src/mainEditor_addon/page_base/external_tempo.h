#pragma once

#include "mainEditor_addon/page_base/watched_value.h"

// Tells whether the device follows a tempo from outside. Calls the owner's slot whenever that may change. isOn() works
// once the owner is bound.
class KV_API ExternalTempo {
public:
    template <class Owner, class Slot>
    ExternalTempo(Owner* owner, Slot slot)
        : m_online(watchValueOf(owner, "00kEditorState/kOnline", slot)),
          m_midiSync(watchValueOf(owner, "00kSystemSeqParam8/kMidiSync", slot)),
          m_tempoSource(watchValueOf(owner, "00kEditorState/kTempoInternalExternal", slot))
    {
    }

    bool isOn() const;

private:
    CSimpleNotifier* const m_online;
    CSimpleNotifier* const m_midiSync;
    CSimpleNotifier* const m_tempoSource;
};
