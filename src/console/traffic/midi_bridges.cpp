#include "console/frame/editor_memory.h"

HRESULT EditorMemory::MAPI_writeMIDI(const unsigned char*, int)
{
    return E_FAIL;
}

HRESULT EditorMemory::MAPI_readMIDIFromPort(int port, const void* bytes, int length, bool systemExclusive,
                                            bool channelMessage)
{
    return ModelServiceMemory::MAPI_readMIDIFromPort(port, bytes, length, systemExclusive, channelMessage);
}
