#pragma once

#include <functional>
#include <memory>

#include "host/simulated_device/unit_memory.h"

// The unit's stored voices. A stored voice is sent as one file, a played voice as many blocks, and only a device model
// can turn a file into blocks and back.
class KV_API SoundLibrary {
public:
    SoundLibrary();
    ~SoundLibrary();

    // What the model dumps for an address: the blocks of a stored voice (kHeaderHigh), its file (kFileHigh), or an
    // initial sound.
    std::vector<MessageBytes> dumps(const ZebEditorMidi::Address& address);
    void store(const std::vector<MessageBytes>& dumps);
    bool hasOthers() const { return m_hasOthers; } // true: a voice has changed since the start

private:
    struct Model;
    const std::unique_ptr<Model> m_model;
    bool m_hasOthers = false;
};
