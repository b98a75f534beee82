#pragma once

#include <atomic>
#include <set>

#include <QByteArray>
#include <QString>

#include "com/api.h"
#include "memapi/editor_interface.h"

class NamedValues;
class VoiceBanks;

// Which of the user's voices the device has stored, as far as the editor can know. The voices of the mixing are not
// among them: KnownDevice knows each of those by itself.
class KV_API VoicesInDevice {
public:
    VoicesInDevice(NamedValues& memory, VoiceBanks& banks) : m_memory(memory), m_banks(banks) {}

    // Of the editor's voices, the device has
    enum State {
        OnlyInEditor,     // not all
        GoneFromDevice,   // none, since it was reset
        OfDocument,       // not those of a document, which are as in its file
        InDevice,         // all, and perhaps others
        OthersWhereBlank, // all, and perhaps others in places that are blank in the editor
        Same,             // all, and no others
    };
    State state() const;
    void setState(State state) { m_state = state; }
    bool areMissing() const; // A newly chosen device counts as one that has none.
    bool mayDiffer(const VoiceSlot& place) const;

    void noteMissing();              // The device lacks a voice that the editor has got.
    void noteMissing(int bankIndex); // The same, of a voice in this bank. Nothing changes for the mixing.
    void noteDocument();             // All voices have come with a document.
    void noteMayHaveOthers();        // The device may have stored voices that the editor lacks.
    void noteOtherDevice();

    // The places where the device had voices with names when it last had all of the editor's. A device that was reset
    // has blank ones there.
    std::set<VoiceSlot> places() const;
    void noteStored(const VoiceSlot& place);
    void notePlaces(bool areOthersBlank); // It has all of the editor's now. The user may have agreed to lose others.

    // As projects keep it. Voices that wait to be sent are missing at the next start.
    QString toText(bool areVoicesUnsent) const;
    void readText(const QString& text);

private:
    bool isAnyMissing() const { return m_state <= OfDocument; }

    NamedValues& m_memory;
    VoiceBanks& m_banks;
    std::atomic<State> m_state = InDevice;
    QByteArray m_document; // hash of its voices
    std::set<VoiceSlot> m_places;
};
