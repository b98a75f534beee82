/*
 * Answers the reset and initialise calls of EditorMemory without changing any value: those with an
 * HRESULT return E_NOTIMPL, which callers that test for less than S_OK take as a failure, those
 * with a bool return false, and initializeAfterStart() just returns.
 */
#include "console/frame/editor_memory.h"

HRESULT EditorMemory::resetParamToDefault(short, short, short)
{
    return E_NOTIMPL;
}

bool EditorMemory::resetMicroTuning(int)
{
    return false;
}

bool EditorMemory::resetAllMicroTunings()
{
    return false;
}

HRESULT EditorMemory::initializeControllerAssignments()
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::clearEffectBypass()
{
    return E_NOTIMPL;
}

void EditorMemory::initializeAfterStart() {}

HRESULT EditorMemory::initializeMixing(int, int, int, const char[16], const char[2], bool, bool, int)
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::initializePartNormalVoice(int, int, int, int, const char[8])
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::initializePartDrumVoice(int, int, int, int, const char[73])
{
    return E_NOTIMPL;
}

HRESULT EditorMemory::initializeNewSession()
{
    return E_NOTIMPL;
}
