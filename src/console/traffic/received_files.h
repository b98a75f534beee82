#pragma once

#include <optional>
#include <vector>

#include "include/device_address.h"

class NamedValues;
struct EditorCore;

// Stores the files that the device sends. The bulk dump assistant keeps them until their end comes.
class ReceivedFiles {
public:
    using Address = ZebEditorMidi::Address;

    explicit ReceivedFiles(EditorCore& core);

    void add(const Address& file) { m_waiting.push_back(file); } // The bulk dump assistant has it.
    bool store(int length, const unsigned char* end);            // Stores the files that wait.
    // The same without an end of the device, which sends none after files that were requested one by one. Call it when
    // no messages wait.
    void storeWithoutEnd();

    // A whole memory comes as many files. Its end deletes what has not come, so it must be dropped if a file is missing
    // here.
    void noteOfMemory(const Address& dump, bool isDamaged); // Call it for each dump except that end.
    void noteMissing() { m_isMemoryIncomplete = true; }     // The editor could not take a file.
    bool takeEndOfMemory();                                 // False: drop this end.

private:
    EditorCore& m_core;
    NamedValues& m_memory;
    std::vector<Address> m_waiting;
    std::optional<bool> m_isMemoryIncomplete; // empty while no memory comes and no file is missing
};
