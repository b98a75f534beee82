#pragma once

#include <atomic>
#include <set>

#include <QByteArray>
#include <QString>

#include "com/api.h"
#include "memapi/editor_interface.h"

class NamedValues;
class VoiceBanks;

// Knows which voices of the user banks the device has stored, as far as the editor can tell. The mixing voices are not
// among them: KnownDevice knows these one by one.
class KV_API VoicesInDevice {
public:
    VoicesInDevice(NamedValues& memory, VoiceBanks& banks) : m_memory(memory), m_banks(banks) {}

    // What the device has of the editor's voices.
    enum State {
        OnlyInEditor,     // Some are missing in the device.
        WereGone,         // As GoneFromDevice, but some time ago. The device may have others there by now.
        GoneFromDevice,   // Some or all are missing, and their places are blank in the device, as after a reset.
        OfDocument,       // Some are missing, but all have come with a document and are as in its file.
        InDevice,         // The device has all of them, and may have others.
        OthersWhereBlank, // The device has all of them, and may have others in places that are blank in the editor.
        Same,             // The device has all of them, and no others.
    };
    State state() const;
    void setState(State state) { m_state = state; }
    bool areMissing() const; // Whether some are missing. A newly chosen device counts as one that has none.
    bool mayDiffer(const VoiceSlot& place) const; // Whether the device may have another voice there.

    void noteMissing();               // The device lacks a voice that the editor has got.
    void noteMissing(int bankIndex);  // The device lacks a voice of this bank. Mixing voices change nothing.
    void noteDocument();              // All voices have come with a document.
    void forgetDocument();            // The file of that document will be deleted.
    void noteMayHaveOthers();         // The device may have stored voices that the editor lacks.
    void noteOtherDevice();           // The device is another one, or was reset: some voices are missing.
    void noteLookedAt(bool areBlank); // The same, after a look. areBlank: the device has no others in their places.

    // The places where the device has had voices with names, as far as the editor knows. If all these places are blank
    // in the device now, it was reset.
    std::set<VoiceSlot> places() const;
    // These places and those of the editor's voices. If all of them are blank in the device now, none of its voices
    // gets lost when it gets the editor's.
    std::set<VoiceSlot> placesOfBoth() const;
    void noteStored(const VoiceSlot& place); // The device has stored the editor's voice of this place.
    // Adds the places of the editor's voices with names to places(), if the device has all voices of the editor.
    // areOthersBlank: the device's voices have just replaced some that only the editor had. In the state Same, the
    // device then has nothing in the earlier places, so these are forgotten first.
    void notePlaces(bool areOthersBlank);

    // Returns the text that projects keep. areVoicesUnsent: voices still wait to be sent, so they will be missing at
    // the next start.
    QString toText(bool areVoicesUnsent) const;
    void readText(const QString& text);

private:
    bool isAfterReset() const { return m_state == WereGone || m_state == GoneFromDevice; }
    bool isAnyMissing() const { return m_state <= OfDocument; }

    NamedValues& m_memory;
    VoiceBanks& m_banks;
    std::atomic<State> m_state = InDevice;
    QByteArray m_document; // hash of the voices that have come with a document
    std::set<VoiceSlot> m_places;
};
