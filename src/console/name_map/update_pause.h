#pragma once

#include <utility>

#include "memapi/model_service_interface.h"

// Watchers hear of changes only when this ends, and then once of each.
class UpdatePause {
public:
    explicit UpdatePause(ModelServiceIMemAPI& memory) : m_memory(memory) { m_memory.MAPI_setUpdatesEnabled(false); }
    ~UpdatePause() { m_memory.MAPI_setUpdatesEnabled(true); }
    UpdatePause(const UpdatePause&) = delete;
    UpdatePause& operator=(const UpdatePause&) = delete;

private:
    ModelServiceIMemAPI& m_memory;
};

// A switch that is off as long as this lives.
class SwitchedOff {
public:
    explicit SwitchedOff(bool& flag) : m_flag(flag), m_before(std::exchange(flag, false)) {}
    ~SwitchedOff() { m_flag = m_before; }
    SwitchedOff(const SwitchedOff&) = delete;
    SwitchedOff& operator=(const SwitchedOff&) = delete;

private:
    bool& m_flag;
    bool m_before;
};
