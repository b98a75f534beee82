#pragma once

#include "console/name_map/named_values.h"

// The device gets no messages while this lives.
class OutputPause {
public:
    explicit OutputPause(NamedValues& memory) : m_memory(memory), m_isOutermost(!memory.isOutputSuspended())
    {
        if (m_isOutermost)
            m_memory.setOutputSuspended(true);
    }
    ~OutputPause()
    {
        if (m_isOutermost)
            m_memory.setOutputSuspended(false);
    }
    OutputPause(const OutputPause&) = delete;
    OutputPause& operator=(const OutputPause&) = delete;

private:
    NamedValues& m_memory;
    const bool m_isOutermost;
};
