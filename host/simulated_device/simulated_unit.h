#pragma once

#include <array>
#include <functional>
#include <optional>

#include "host/simulated_device/sound_library.h"
#include "host/simulated_device/unit_memory.h"

// A CORDA-UNIT KV made of software. It answers each message before receive() returns.
class KV_API SimulatedUnit {
public:
    using Address = ZebEditorMidi::Address;
    using Output = std::function<void(std::span<const unsigned char> message)>;
    enum Mode : unsigned char { VoiceMode = 0, MultiMode = 5 };

    explicit SimulatedUnit(Output output, int deviceNumber = 0);

    void receive(std::span<const unsigned char> message);

    // What a musician does at the panel. The unit reports it to the editor.
    void setValue(const Address& address, int part, std::span<const unsigned char> data);
    void chooseMode(Mode mode);
    void storeMulti();
    void storeSettings();

    // While switched off, the unit ignores all messages. Switched on again, it has only what it had stored.
    void switchOff() { m_isOn = false; }
    void switchOn();

    Mode mode() const { return m_mode; }
    const UnitMemory& memory() const { return m_memory; }
    const UnitMemory& stored() const { return m_stored; } // the stored multi and settings
    // A stored voice as a file, as in the bulk dump of a user bank.
    std::vector<MessageBytes> storedVoice(unsigned char bankLsb, unsigned char program);
    bool hasStoredOthers() const; // true: it has stored something that a new unit doesn't have
    int acknowledgements() const { return m_acknowledgements; }

private:
    UnitMemory kept() const; // what stays when the unit is switched off

    void receiveParameterRequest(const Address& address);
    void receiveChange(const Address& address, std::span<const unsigned char> data);
    void setParameter(const Address& address, std::span<const unsigned char> data);
    void changeMode(Mode newMode);
    void receiveChangeRequest(const Address& address, std::span<const unsigned char> data);
    void receiveBulkRequest(const Address& address);
    void receiveBulkDump(std::span<const unsigned char> message);

    int place() const { return m_mode == VoiceMode ? UnitMemory::voiceModePlace : m_selectedPart; }
    void playVoice(int place);
    void takeSettingsOfVoice(int part);
    void takeArpeggioOfVoice(int part);
    void storeVoice(int part, unsigned char lsb, unsigned char number);
    void putDumps(const std::vector<MessageBytes>& dumps, int place);

    void sendChange(const Address& address, std::span<const unsigned char> data);
    void sendDump(const Address& address, std::span<const unsigned char> data);
    void sendBlocks(std::span<const struct UnitBlock> blocks, int place);
    void acknowledge();

    Output m_output;
    const unsigned char m_deviceNumber;
    bool m_isOn = false;
    UnitMemory m_memory;
    UnitMemory m_stored; // the multi and the settings; voices are in the library
    UnitMemory m_keptAtFirst;
    SoundLibrary m_library;
    Mode m_mode = MultiMode;
    int m_selectedPart = 0;
    // By place: the parts, then the voice of voice mode.
    std::array<bool, UnitMemory::voiceModePlace + 1> m_playsDrumVoice{};
    std::optional<Address> m_receivedHeader; // of a bulk dump that has not ended yet
    int m_receivedPlace = 0;                 // the place where its blocks belong
    std::vector<MessageBytes> m_storedDump;  // the dump of a voice that goes into the library
    int m_acknowledgements = 0;
};
