/*
 * Works out from three watched values whether the tempo comes from outside; unless the device is
 * online, it never does.
 */
#include "mainEditor_addon/page_base/external_tempo.h"

#include "console/name_map/editor_state.h"

namespace {

enum MidiSync { Internal, External, Automatic };

} // namespace

bool ExternalTempo::isOn() const
{
    if (m_online->getValue() != Online)
        return false;
    const int sync = m_midiSync->getValue();
    return sync == External || (sync == Automatic && m_tempoSource->getValue() == 1);
}
