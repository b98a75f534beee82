#pragma once

#include "com/unknown.h"
#include "include/midi_ports.h"

class IMPClientProgressHandler;

// What passes between the host component and the program that loads it: start, end, MIDI messages and notifications.

// One MIDI message. System-exclusive data stands in task memory without its leading F0. The component frees the data
// of a record that comes from the host.
struct THostMidiEvent {
    enum Kind : DWORD {
        NoteOff = 0x20,
        NoteOn = 0x40,
        KeyPressure = 0x80,
        ControlChange = 0x100,
        ProgramChange = 0x200,
        ChannelPressure = 0x400,
        PitchBend = 0x800,
        SystemExclusive = 0x10000,
    };
    static constexpr DWORD kindsWithData = 0x3F0000;

    DWORD kind = 0;
    DWORD reserved1[2] = {};
    LONG port = 0;
    LONG channel = 0;
    DWORD reserved2 = 0;
    std::uint64_t sequence = 0;
    DWORD valid = 1;
    DWORD reserved3 = 0;
    LONG length = 0;             // of the data
    unsigned char bytes[4] = {}; // behind the status byte of a channel message
    unsigned char* data = nullptr;
    std::uint64_t reserved4 = 0;
};
static_assert(sizeof(THostMidiEvent) == 64);

class KV_API IMPMidiOutput : public IUnknown {
public:
    virtual HRESULT SendEvents(const THostMidiEvent* events, int count) = 0; // copies what it needs

protected:
    ~IMPMidiOutput() = default;
};

// A batch of messages from the host. A handle of 0 means that there is none.
class KV_API IMPEventSource {
public:
    virtual HRESULT FirstEvent(LONG* handle, THostMidiEvent* event, LONG* more, DWORD kinds) = 0;
    virtual HRESULT NextEvent(LONG* handle, THostMidiEvent* event, LONG* more, DWORD kinds) = 0;

protected:
    ~IMPEventSource() = default;
};

struct TMidiFilterContext {
    static constexpr DWORD forEditor = 0x40;
    DWORD reserved[6] = {};
    DWORD flags = 0;
};

class KV_API IMPEventFilter : public IUnknown {
public:
    virtual HRESULT filterHostEvents(IMPEventSource* source, const TMidiFilterContext* context) = 0; // on any thread
    virtual HRESULT filterInfo(DWORD* a, DWORD* b, DWORD* c) = 0;
    virtual HRESULT queryFilter(DWORD kinds) = 0;

protected:
    ~IMPEventFilter() = default;
};

class KV_API IMPInitialise : public IUnknown {
public:
    virtual HRESULT Initialise(IUnknown* services, IMPMidiOutput* midiOutput, void* reserved1, void* reserved2,
                               DWORD* flags) = 0;
    virtual HRESULT Terminate() = 0;

protected:
    ~IMPInitialise() = default;
};

class KV_API IMPPortList : public IUnknown {
public:
    virtual HRESULT GetPorts(bool output, TMIDIPortInfoList* ports) = 0;

protected:
    ~IMPPortList() = default;
};

// Hears which of the host's ports a component uses.
class KV_API IMPPortRegistration : public IUnknown {
public:
    enum Action { Remove = 0, Add = 1, Change = 3 };
    virtual HRESULT RegisterPort(int action, const GUID* port, const unsigned short* name, const GUID* classId,
                                 IUnknown* owner, int position) = 0;

protected:
    ~IMPPortRegistration() = default;
};

// A message of the host begins with its identifier.
struct tagMPMSG {
    GUID id;
};

class KV_API IMPNotificationSink : public IUnknown {
public:
    virtual HRESULT OnNotify(const tagMPMSG* message) = 0;

protected:
    ~IMPNotificationSink() = default;
};

// Editor functions in the host's own user interface. Texts are zero-terminated and in task memory.
class KV_API IMPServices : public IUnknown {
public:
    virtual HRESULT TotalRecall(bool flag, IMPClientProgressHandler* progress, ULONG number) = 0;
    virtual HRESULT NumberToString(int number, unsigned short** text) = 0;
    virtual HRESULT CancelRecall() = 0;
    virtual HRESULT GetIconUrls(unsigned short** off, unsigned short** on) = 0;
    virtual HRESULT RecallFeatureSet(ULONG* a, unsigned short** name, ULONG* b, bool* c, ULONG* d) = 0;

protected:
    ~IMPServices() = default;
};

inline constexpr GUID IID_IMPInitialise{0x0958ECA1, 0x6709, 0x4267, {0x96, 0x96, 0x33, 0xD5, 0x6F, 0xEC, 0x4F, 0x6A}};
inline constexpr GUID IID_IMPEventFilter{0x0958ECA3, 0x6709, 0x4267, {0x96, 0x96, 0x33, 0xD5, 0x6F, 0xEC, 0x4F, 0x6A}};
inline constexpr GUID IID_IMPPortList{0x0958ECA9, 0x6709, 0x4267, {0x96, 0x96, 0x33, 0xD5, 0x6F, 0xEC, 0x4F, 0x6A}};
inline constexpr GUID IID_HostPreferences{0x0958ECAA, 0x6709, 0x4267, {0x96, 0x96, 0x33, 0xD5, 0x6F, 0xEC, 0x4F, 0x6A}};
inline constexpr GUID IID_IMPNotificationSink{
    0x0958ECAB, 0x6709, 0x4267, {0x96, 0x96, 0x33, 0xD5, 0x6F, 0xEC, 0x4F, 0x6A}};
inline constexpr GUID IID_IMPPortRegistration{
    0xD2CB5842, 0xC52D, 0x421A, {0x85, 0x47, 0xF5, 0xCB, 0x3A, 0xEB, 0x2E, 0x6C}};
inline constexpr GUID IID_IMPServices{0xFF804522, 0x7B40, 0x44D4, {0x8C, 0x42, 0xBE, 0xB6, 0x56, 0xA2, 0x81, 0x01}};

inline constexpr GUID CLSID_EditorMainObject{
    0xA2C4F7EA, 0x9CE3, 0x4178, {0x8C, 0xED, 0x51, 0x60, 0x30, 0x46, 0xE4, 0x0A}};
inline constexpr GUID CLSID_EditorPropertyPage{
    0x31418C89, 0x4D31, 0x4B38, {0x8D, 0xE3, 0x99, 0xD4, 0x85, 0x60, 0xE9, 0xC3}};
inline constexpr GUID messagePortsChanged{0x9DD48DE6, 0x9F3F, 0x4E80, {0xBC, 0xB5, 0x44, 0x82, 0xA5, 0xB5, 0x24, 0x0A}};
