#pragma once

#include "console/frame/editor_memory.h"

// The device gets no messages while this lives.
class OutputPause {
public:
    explicit OutputPause(EditorMemory& memory) : m_memory(memory), m_begins(!memory.isOutputSuspended())
    {
        if (m_begins)
            m_memory.setOutputSuspended(true);
    }
    ~OutputPause()
    {
        if (m_begins)
            m_memory.setOutputSuspended(false);
    }
    OutputPause(const OutputPause&) = delete;
    OutputPause& operator=(const OutputPause&) = delete;

private:
    EditorMemory& m_memory;
    const bool m_begins;
};
