#pragma once

#include <optional>
#include <vector>

#include "include/device_address.h"

class NamedValues;
struct EditorCore;

// Stores the files that the device sends. The bulk dump assistant holds them until their end comes.
class ReceivedFiles {
public:
    using Address = ZebEditorMidi::Address;

    explicit ReceivedFiles(EditorCore& core);

    void add(const Address& file) { m_waiting.push_back(file); } // Notes a file that the bulk dump assistant holds.
    bool store(int length, const unsigned char* end);            // Stores the files with the end that has come.
    // Stores files that were requested one by one, since the device sends no end after them. Tells the windows of all
    // files that have come. Call it when no messages wait.
    void storeWithoutEnd();

    // These three are for the whole memory of a device. It comes as many files and an end, which removes the mixing
    // voices that have not come. So the end must be dropped if the editor has missed a file.
    void noteOfMemory(const Address& dump, bool isDamaged); // Notes a dump. Call it for all except this end.
    void noteMissing() { m_isMemoryIncomplete = true; }     // Notes that the editor could not take a file.
    bool takeEndOfMemory();                                 // Call it for this end. Returns whether to take it.

private:
    EditorCore& m_core;
    NamedValues& m_memory;
    std::vector<Address> m_waiting;
    std::optional<bool> m_isMemoryIncomplete; // empty while no memory comes and no file is missing
};
