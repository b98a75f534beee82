#pragma once

#include "genericeditor/tear_off.h"
#include "include/host_interfaces.h"

// Hands the host's MIDI messages to the port bridges.
class CompIMPEventFilter : public TearOff<IMPEventFilter> {
public:
    using TearOff::TearOff;

    HRESULT filterHostEvents(IMPEventSource* source, const TMidiFilterContext* context) override;
    HRESULT filterInfo(DWORD* a, DWORD* b, DWORD* c) override;
    HRESULT queryFilter(DWORD kinds) override;

private:
    void deliver(const THostMidiEvent& event);
};
