#include "console/frame/editor_memory.h"

void EditorMemory::voiceChangeStarted(int) {}

void EditorMemory::voiceChangeExecuted(int) {}

bool EditorMemory::isVoiceChangePending(int)
{
    return false;
}

void EditorMemory::arpeggioChoseVoice(int) {}

bool EditorMemory::replyTimeoutElapsed(int)
{
    return false;
}

int EditorMemory::deviceNumber()
{
    return 0;
}

HRESULT EditorMemory::arpeggioTypeAddress(int, short*, short*)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::changePartProgram(int, int, int, int, bool, bool)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::setArpeggioType(int, int, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::sendMode()
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::requestHardwareMode()
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::sendQuickSetup(int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::sendAudioSetup(int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::transmitParameter(const ZebEditorMidi::Address&)
{
    return E_NOTIMPL;
}

void EditorMemory::setOutputSuspended(bool) {}

HRESULT EditorMemory::setElementTypeCorrection(int, int, bool)
{
    return E_NOTIMPL;
}
