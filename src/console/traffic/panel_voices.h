#pragma once

#include <span>

struct EditorCore;
struct VoiceSlot;
class AfterSleep;
class DeviceValues;
class NamedValues;

// Follows the voices that are chosen and stored at the panel. The editor plays and keeps what the device has, except
// where that would replace a voice that only the editor has.
class PanelVoices {
public:
    PanelVoices(EditorCore& core, const AfterSleep& afterSleep, DeviceValues& values);

    void followChosen(int part, std::span<const unsigned char> change);
    void followStored(std::span<const unsigned char> change, bool isInStep);

private:
    bool hasProgram(int part, int program) const;
    bool hasNewest(const VoiceSlot& place) const;
    bool requestVoice(int part); // Returns whether a request went out.
    bool storeHereToo(std::span<const unsigned char> change);

    EditorCore& m_core;
    NamedValues& m_memory;
    const AfterSleep& m_afterSleep;
    DeviceValues& m_values;
};
