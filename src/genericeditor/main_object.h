#pragma once

#include <atomic>
#include <memory>
#include <mutex>

#include <QPointer>
#include <QWidget>

#include "genericeditor/add_ons.h"
#include "genericeditor/port_bridge.h"
#include "include/host_interfaces.h"

class CAppServer;
class CMenuStyle;
class CUserInterfaceServer;
class EditorIPrefsQuery;
struct HostTearOffs;
namespace NS_Utilities {
class TDocuSaveLoad;
}

// What a host creates: the whole editor. It owns the framework's memory interface, the add-ons with their windows, the
// preferences and the MIDI ports, and ends on the GUI thread some time after its last reference has gone.
class KV_API CompIMPInitialise final : public IMPInitialise {
public:
    CompIMPInitialise();

    HRESULT QueryInterface(const GUID& interfaceId, void** out) override;
    ULONG AddRef() override;
    ULONG Release() override;
    HRESULT Initialise(IUnknown* services, IMPMidiOutput* midiOutput, void* reserved1, void* reserved2,
                       DWORD* flags) override;
    HRESULT Terminate() override;

    IMemAPI* memory() const { return m_memory.get(); }              // null before Initialise
    NS_Utilities::TDocuSaveLoad* document() const;                  // the document that the user opens and saves
    IUnknown* hostServices() const { return m_hostServices.get(); } // null while no host is there
    CUserInterfaceServer* userInterface() const { return m_userInterface.get(); } // null when the editor ends
    EditorIPrefsQuery& preferences() { return *m_preferences; }
    CMenuStyle& menuStyle() { return *m_menuStyle; }
    AddOns& addOns() { return m_addOns; }
    PortBridges& ports() { return m_ports; }

    void initialiseAddOns();
    void notifyAddOns(int code);

    void refreshPorts();
    HRESULT portsChanged();
    void findDevice(); // looks for the chosen device again if no ports are assigned

    // GUI thread only
    QPointer<QWidget> container; // where editor windows live
    bool busy = false;           // a page operation or the opening of windows is under way
    bool firstStart = true;

private:
    ~CompIMPInitialise();

    HRESULT createMemory();
    void connectPorts();
    void applyFirstSettings();
    void adviseSink(bool advise);
    void end();
    void dispose();

    CAppServer* const m_server;
    std::atomic<ULONG> m_references = 1;
    std::atomic<bool> m_ending = false;
    std::recursive_mutex m_mutex;
    std::unique_ptr<HostTearOffs> m_tearOffs;
    std::unique_ptr<EditorIPrefsQuery> m_preferences;
    std::unique_ptr<CMenuStyle> m_menuStyle;
    std::unique_ptr<CUserInterfaceServer> m_userInterface;
    AddOns m_addOns;
    bool m_addOnsInitialised = false;
    ComPtr<IUnknown> m_factory;
    ComPtr<IMemAPI> m_memory;
    ComPtr<IUnknown> m_hostServices;
    ComPtr<IMPMidiOutput> m_hostMidiOutput;
    DWORD m_sinkCookie = 0;
    PortBridges m_ports;
};
