#pragma once

#include "console/frame/editor_memory.h"

// Writing whole blocks marks them as edited. When this ends, the marks are as they were, but for those of voices.
class KeptMarks {
public:
    explicit KeptMarks(EditorMemory& memory)
        : m_memory(memory), m_all(memory.value("kEditFlag/kAll")), m_global(memory.value("kEditFlag/kGlobal")),
          m_multi(memory.value("kEditFlag/kMulti"))
    {
    }
    ~KeptMarks()
    {
        m_memory.setValue("kEditFlag/kAll", m_all);
        m_memory.setValue("kEditFlag/kGlobal", m_global);
        m_memory.setValue("kEditFlag/kMulti", m_multi);
    }
    KeptMarks(const KeptMarks&) = delete;
    KeptMarks& operator=(const KeptMarks&) = delete;

private:
    EditorMemory& m_memory;
    const int m_all;
    const int m_global;
    const int m_multi;
};
