#include "console/frame/editor_memory.h"

#include "console/device/audition.h"
#include "console/traffic/midi_receive.h"
#include "include/midi_ports.h"

// The few operations that need more than one class.

void EditorMemory::setArpeggiosChooseVoices(bool on)
{
    const std::lock_guard lock(*mutex());
    afterChange().followsArpeggioTypes = on;
}

HRESULT EditorMemory::MAPI_setIndParam(short element, short parameter, short channel, int value,
                                       unsigned int dirtyFlags, EPostAction action)
{
    constexpr ValueAddress mode{"kEditorState/kMode"};
    const ValueAddress address(element, parameter);
    const std::lock_guard lock(*mutex());
    if (address == "kEditorState/kOnline")
        m_core.presence.followState(value);
    const int modeBefore = address == mode ? this->value(mode) : 0;
    const HRESULT result = ShownValues::MAPI_setIndParam(element, parameter, channel, value, dirtyFlags, action);
    if (address == mode && this->value(mode) != modeBefore) {
        m_core.choice.keep();
        m_core.chosenMode.tell();
    }
    return result;
}

HRESULT EditorMemory::MAPI_performUndoRedo(bool undo)
{
    const HRESULT result = m_core.undoSteps.perform(undo);
    if (result >= S_OK)
        m_applicationObject->updateEditFlags();
    return result;
}

HRESULT EditorMemory::giveUpChoice()
{
    const HRESULT result = m_core.choice.giveUp();
    m_applicationObject->updateEditFlags();
    m_core.edited.saveNeededCopies();
    return result;
}

// Saves a sound that is tried out in a library as it is heard. During a compare, saves the user's own sound.
bool EditorMemory::saveDocumentData(QByteArray* document)
{
    const std::lock_guard lock(*mutex());
    return saveEditorDocument(m_core, *document, m_core.comparison.unheardSound());
}

HRESULT EditorMemory::MAPI_associate(TMIDIProxyInOut* port, IPrefsQuery* preferences, int index,
                                     IClientServices* services)
{
    const std::lock_guard lock(*mutex());
    if (!port)
        endAudition(*this);
    if (index == 1) {
        m_ports.setHostPort(port);
        return ShownValues::MAPI_associate(MAPI_ioProxy(0), preferences, 0, services);
    }
    if (index == 0 && port)
        port->setChannelPort(true);
    return ShownValues::MAPI_associate(port, preferences, index, services);
}

HRESULT EditorMemory::requestHardwareMode()
{
    if (!MAPI_prefs())
        return E_FAIL;
    sendParameterRequest(*this, DeviceAddress::kCompare);
    return S_OK;
}

void EditorMemory::releaseTransfer(TransferHolder holder)
{
    if (endTransfer(holder) && m_receiver)
        m_receiver->fetches().beginWaiting();
}

HRESULT EditorMemory::MAPI_totalRecall(void*, bool, unsigned int, IMPClientProgressHandler* progress, LONG*)
{
    if (!m_totalRecall)
        return E_FAIL;
    m_totalRecall->run(progress);
    return S_OK;
}

void EditorMemory::MAPI_cancelRecall()
{
    if (m_totalRecall)
        m_totalRecall->cancel();
}
