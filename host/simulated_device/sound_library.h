#pragma once

#include <functional>
#include <memory>

#include "host/simulated_device/unit_memory.h"

// Where the unit keeps the voices that are not played. A stored voice travels as one file, a played one as many blocks,
// and only a device model can turn one into the other.
class KV_API SoundLibrary {
public:
    SoundLibrary();
    ~SoundLibrary();

    // What the model dumps for an address: the blocks of a stored voice (0E), its file (0C), or an initial sound.
    std::vector<MessageBytes> dumps(const ZebEditorMidi::Address& address);
    void store(const std::vector<MessageBytes>& dumps);
    bool hasOthers() const { return m_hasOthers; } // than it had at first

private:
    struct Model;
    const std::unique_ptr<Model> m_model;
    bool m_hasOthers = false;
};
