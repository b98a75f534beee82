#pragma once

#include <optional>
#include <vector>

#include "com/api.h"
#include "include/device_address.h"

// Judges whether sounds arrive whole, and which of them to request once more. A sound comes as many dumps between a
// header and a footer, or as a file, which is one dump. Any dump may get damaged or lost on its way.
class KV_API ArrivingSounds {
public:
    using Address = ZebEditorMidi::Address;
    enum Arrival { Whole, ComesAgain, Lost };
    struct Verdict {
        Arrival arrival = Whole;          // of the sound that ends with this dump
        std::optional<Address> toRequest; // this sound, or the one before if its end got lost
    };

    // With a footer, `missing` has the announced blocks of its sound that have not come.
    Verdict judge(const Address& dump, bool isDamaged, const std::vector<Address>& missing = {});
    void requestFailed(const Address& sound);
    void forgetRequests() { m_askedAgain.clear(); }
    bool isSoundOpen() const { return m_open.has_value(); }
    void forgetOpenSound() { m_open.reset(); } // a sound whose end has not come

private:
    struct AskedAgain {
        Address sound;
        std::vector<Address> missing; // blocks that were missing the first time
    };

    std::optional<Address> begin(const Address& sound);
    Arrival end(const Address& sound, std::vector<Address> missing);

    std::optional<Address> m_open;
    bool m_isDamaged = false; // a dump of the sound that is arriving was damaged
    std::vector<AskedAgain> m_askedAgain;
    std::vector<Address> m_neverSent; // blocks that this device leaves out
};
