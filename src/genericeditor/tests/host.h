/*
 * Plays the host for the tests. Host offers ports and records registrations and MIDI events, while
 * Editor starts the main object with it and can put a property page into a plain window. A test
 * changes portCount and calls portsChanged on the object to plug or unplug units, then reads what
 * Host has noted. Editor's destructor takes everything down and waits for the application's end,
 * so that the next test starts afresh.
 */
#pragma once

#include <atomic>
#include <functional>
#include <thread>

#include <QCoreApplication>
#include <QWidget>

#include "app_server/app_server.h"
#include "com/connection_point.h"
#include "com/task_memory.h"
#include "genericeditor/main_object.h"
#include "genericeditor/property_page.h"
#include "genericeditor/user_interface_server.h"
#include "include/memory_interface.h"
#include "support/wait_until.h"
#include "utilities/com_functions.h"

// The number goes into the first field and the direction into the last byte: port 4 has 0xA4 in
// front, and its output differs from its input only by the 1 at the end.
inline QUuid portId(int number, bool output)
{
    return QUuid(0xA0 + number, 0, 0, 0, 0, 0, 0, 0, 0, 0, output);
}

// What a host gives to the editor. It has the four ports of a unit, or eight of two, and notes what the editor does
// with them.
class Host : public IConnectionPointContainer, public IMPPortList, public IMPPortRegistration, public IMPMidiOutput {
public:
    // The counts are constant because the test owns the Host, which must outlive the editor's use
    // of it.
    ULONG AddRef() override { return 1; }
    ULONG Release() override { return 1; }
    // Each cast picks the base that was asked for, since the bases lie at different addresses. The
    // MIDI output and the connection points are not available this way.
    HRESULT QueryInterface(const GUID& id, void** out) override
    {
        *out = id == IID_IMPPortList           ? static_cast<void*>(static_cast<IMPPortList*>(this))
               : id == IID_IMPPortRegistration ? static_cast<void*>(static_cast<IMPPortRegistration*>(this))
                                               : nullptr;
        return *out ? S_OK : E_NOINTERFACE;
    }
    HRESULT FindConnectionPoint(const GUID&, IConnectionPoint**) override { return E_NOINTERFACE; }

    HRESULT GetPorts(bool output, TMIDIPortInfoList* list) override
    {
        // There is room for nine ports, so portCount must not exceed that. The entries are added
        // at the list's count, which has to be zero on entry.
        list->ports = static_cast<TMIDIPortInfo*>(CoTaskMemAlloc(sizeof(TMIDIPortInfo) * 9));
        // Number 8 becomes "DREVAN CORDA-U KV 2 Port4", the last port of the second unit.
        for (int number = 1; number <= portCount; ++number)
            list->ports[list->count++] = {number, guidFromUuid(portId(number, output)),
                                          CreateOLEString(number <= 4
                                                              ? QString("DREVAN CORDA-U KV Port%1").arg(number)
                                                              : QString("DREVAN CORDA-U KV 2 Port%1").arg(number - 4))};
        return S_OK;
    }
    HRESULT RegisterPort(int action, const GUID* port, const unsigned short*, const GUID*, IUnknown*,
                         int position) override
    {
        // Input and output of a port have the same first field and look alike here: both give "0 4
        // 0" for action 0, port 4, position 0.
        registrations.append(QString("%1 %2 %3").arg(action).arg(port->data1 - 0xA0).arg(position));
        return S_OK;
    }
    HRESULT SendEvents(const THostMidiEvent* events, int count) override
    {
        for (int i = 0; i < count; ++i) {
            sent.push_back(events[i]);
            // Only the bytes of the latest event with data are kept, and they stay when a test
            // clears the list of events.
            if (events[i].data)
                sentData = QByteArray(reinterpret_cast<const char*>(events[i].data), events[i].length);
        }
        return S_OK;
    }

    int portCount = 4;
    QStringList registrations; // action, port, position
    std::vector<THostMidiEvent> sent;
    QByteArray sentData;
};

// Makes a call as a host with threads of its own does, while the GUI thread goes on.
inline void callOnHostThread(const std::function<void()>& call)
{
    std::atomic<bool> ended = false;
    std::thread host([&] {
        call();
        ended = true;
    });
    // Joining at once would block the GUI thread, and a call that waits for that thread would
    // never end.
    waitUntil([&] { return ended.load(); });
    host.join();
}

// The host component as a host starts it, with its page in a window.
class Editor {
public:
    explicit Editor(CompIMPInitialise* made = new CompIMPInitialise) : object(made)
    {
        // All eight low bits are set, to show which of them Initialise leaves.
        DWORD flags = 0xFF;
        object->Initialise(static_cast<IMPPortList*>(&host), &host, nullptr, nullptr, &flags);
        offeredFlags = flags;
    }
    // The page goes first, as it holds a reference to the object. The wait then makes sure that
    // the application is gone before another Editor is made.
    ~Editor()
    {
        hide();
        object->Terminate();
        object.reset();
        EXPECT_TRUE(waitUntil([] { return !CAppServer::s_marshallDispatcher; }));
    }

    void show()
    {
        page.reset(new CompIPropertyPage);
        IUnknown* objects[] = {object.get()};
        // Activate fails without an editor and Show fails without the wrapper that Activate
        // builds, so the order is fixed.
        page->SetObjects(1, objects);
        const RECT place{0, 0, 1014, 679};
        page->Activate(&window, &place, false);
        window.show();
        page->Show(5);
        settle();
    }
    void hide()
    {
        if (page)
            page->Deactivate();
        page.reset();
    }
    static void settle()
    {
        // One round may post further events, hence several. Deferred deletions are sent
        // explicitly, because processEvents alone can leave them for the event loop.
        for (int i = 0; i < 5; ++i) {
            QCoreApplication::processEvents();
            QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
        }
    }
    CUserInterfaceServer& userInterface() { return *object->userInterface(); }

    // The host and the window stand before the object and the page, so they are destroyed after
    // them.
    Host host;
    QWidget window;
    ComPtr<CompIMPInitialise> object;
    ComPtr<CompIPropertyPage> page;
    DWORD offeredFlags = 0;
};
