#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"

namespace {

HRESULT setCallback(TrafficState::NoteCallback& note, ZebIMemAPI::TNoteCallback callback, QObject* receiver)
{
    if (!callback || !receiver)
        return E_FAIL;
    note = {callback, receiver};
    return S_OK;
}

void call(const TrafficState::NoteCallback& note, int channel, int key, int velocity)
{
    if (note.callback && note.receiver)
        note.callback(note.receiver, channel, key, velocity);
}

} // namespace

void EditorMemory::callNoteOnCallback(int channel, int note, int velocity)
{
    if (!m_traffic.dialogOpen)
        call(m_traffic.noteOn, channel, note, velocity);
}

void EditorMemory::callNoteOffCallback(int channel, int note, int velocity)
{
    if (!m_traffic.dialogOpen)
        call(m_traffic.noteOff, channel, note, velocity);
}

HRESULT EditorMemory::setNoteOnCallback(TNoteCallback callback, QObject* receiver)
{
    return setCallback(m_traffic.noteOn, callback, receiver);
}

HRESULT EditorMemory::setNoteOffCallback(TNoteCallback callback, QObject* receiver)
{
    return setCallback(m_traffic.noteOff, callback, receiver);
}

HRESULT EditorMemory::clearNoteOnCallback()
{
    m_traffic.noteOn = {};
    return S_OK;
}

HRESULT EditorMemory::clearNoteOffCallback()
{
    m_traffic.noteOff = {};
    return S_OK;
}

HRESULT EditorMemory::cancelCompare()
{
    if (!m_applicationObject)
        return E_FAIL;
    m_applicationObject->emitCancelCompare();
    return S_OK;
}

HRESULT EditorMemory::cancelLibrary()
{
    if (!m_applicationObject)
        return E_FAIL;
    m_applicationObject->emitCancelLibrary();
    return S_OK;
}

void EditorMemory::resetMenuBar()
{
    m_traffic.menuBarDisableCount = 0;
    m_applicationObject->emitMenuBarEnabled(true);
}

void EditorMemory::setMenuBarDisabled(bool disabled)
{
    int& count = m_traffic.menuBarDisableCount;
    if (disabled && count++ == 0)
        m_applicationObject->emitMenuBarEnabled(false);
    else if (!disabled && count-- == 1)
        m_applicationObject->emitMenuBarEnabled(true);
}

bool EditorMemory::isMenuBarDisabled()
{
    return m_traffic.menuBarDisableCount > 0;
}

void EditorMemory::setDialogOpen(bool open)
{
    if (!m_traffic.dialogOpen.exchange(open) && open)
        m_applicationObject->emitNoteAllOff();
}
