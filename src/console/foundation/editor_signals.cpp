#include "console/foundation/editor_signals.h"

#include "model_service/model_service_memory.h"
#include "utilities/threads.h"

EditorSignals::EditorSignals(ModelServiceMemory& memory) : ModelServiceQObject(memory), m_memory(memory) {}

EditorSignals::~EditorSignals() = default;

HRESULT EditorSignals::connectPerformedUndoRedo(QObject* receiver, const char* slot)
{
    return connect(this, SIGNAL(performedUndoRedo(bool, QList<IMemAPI::TSingleBaseAddress>)), receiver, slot) ? S_OK
                                                                                                              : E_FAIL;
}

HRESULT EditorSignals::connectUpdateUndoRedoStatus(QObject* receiver, const char* slot)
{
    return connect(this, SIGNAL(updateUndoRedoStatus()), receiver, slot) ? S_OK : E_FAIL;
}

// While a page is bound, all signals are blocked, under the lock. The next three functions wait for the lock, since
// their signals are not repeated.

void EditorSignals::emitVoicesReceived()
{
    const std::lock_guard lock(*m_memory.mutex());
    emit voicesReceived();
}

void EditorSignals::emitDeviceSoundChanged()
{
    const std::lock_guard lock(*m_memory.mutex());
    emit deviceSoundChanged();
}

void EditorSignals::emitSelfCompare(bool on)
{
    const std::lock_guard lock(*m_memory.mutex());
    emit selfCompare(on);
}

void EditorSignals::emitBulkTypeChange(Bulk::BulkType type)
{
    if (NS_Utilities::mainThreadRunning())
        emit bulkTypeChange(type);
    else
        QMetaObject::invokeMethod(
            this, [this, type] { emit bulkTypeChange(type); }, Qt::QueuedConnection);
}

HRESULT EditorSignals::KeyListener::set(ZebIMemAPI::TNoteCallback newCallback, QObject* newReceiver)
{
    if (!newCallback || !newReceiver)
        return E_FAIL;
    *this = {newCallback, newReceiver};
    return S_OK;
}

HRESULT EditorSignals::KeyListener::clear()
{
    *this = {};
    return S_OK;
}

void EditorSignals::call(const KeyListener& listener, int channel, int note, int velocity) const
{
    if (!m_isDialogOpen && listener.callback && listener.receiver)
        listener.callback(listener.receiver, channel, note, velocity);
}

void EditorSignals::emitNoteOn(int channel, int note, int velocity)
{
    call(noteOnListener, channel, note, velocity);
    emit noteOn(channel, note, velocity);
}

void EditorSignals::emitNoteOff(int channel, int note, int velocity)
{
    call(noteOffListener, channel, note, velocity);
    emit noteOff(channel, note, velocity);
}

void EditorSignals::setDialogOpen(bool open)
{
    if (!m_isDialogOpen.exchange(open) && open)
        emitNoteAllOff();
}

void EditorSignals::setMenuBarDisabled(bool disabled)
{
    if (disabled && m_menuBarDisableCount++ == 0)
        emit disableMenuBar();
    else if (!disabled && m_menuBarDisableCount-- == 1)
        emit enableMenuBar();
}

void EditorSignals::resetMenuBar()
{
    m_menuBarDisableCount = 0;
    emit enableMenuBar();
}
