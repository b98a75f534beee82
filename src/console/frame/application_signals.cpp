#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"

void ZebQObject::emitUpdateUndoRedoStatus()
{
    emit updateUndoRedoStatus();
}

void ZebQObject::emitPerformedUndoRedo(bool undo, const QList<IMemAPI::TSingleBaseAddress>& addresses)
{
    emit performedUndoRedo(undo, addresses);
}

void ZebQObject::emitBeforeTypeChange()
{
    emit beforeTypeChange();
}

void ZebQObject::emitCancelCompare()
{
    emit cancelCompare();
}

void ZebQObject::emitCancelLibrary()
{
    emit cancelLibrary();
}

void ZebQObject::emitVoiceChanged(int part)
{
    emit voiceChanged(part);
}

void ZebQObject::emitMeterLevelReceived(int length, unsigned char* message)
{
    emit meterLevelReceived(length, message);
}

void ZebQObject::emitSelfCompare(bool on)
{
    // Signals are held back while a page is bound. The device tells this only once.
    const std::lock_guard lock(*m_memory.mutex());
    emit selfCompare(on);
}

void ZebQObject::emitWaitBulk(bool waiting)
{
    emit waitBulk(waiting);
}

void ZebQObject::emitNoteOn(int channel, int note, int velocity)
{
    m_memory.callNoteOnCallback(channel, note, velocity);
    emit noteOn(channel, note, velocity);
}

void ZebQObject::emitNoteOff(int channel, int note, int velocity)
{
    m_memory.callNoteOffCallback(channel, note, velocity);
    emit noteOff(channel, note, velocity);
}

void ZebQObject::emitNoteAllOff()
{
    emit noteAllOff();
}

void ZebQObject::emitMenuBarEnabled(bool enabled)
{
    if (enabled)
        emit enableMenuBar();
    else
        emit disableMenuBar();
}

void ZebQObject::emitSyncDialogStart()
{
    emit syncDialogStart();
}

void ZebQObject::emitSyncDialogRestart()
{
    emit syncDialogRestart();
}

void ZebQObject::emitModeChanging(bool changing)
{
    emit modeChanging(changing);
}
