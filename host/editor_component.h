#pragma once

#include <QLibrary>

#include "com/property_page.h"
#include "host/host_services.h"
#include "host/project_file.h"
#include "include/host_interfaces.h"

class IClientServices;
class QWidget;
namespace NS_Utilities {
class TDocuSaveLoad;
}

// The loaded editor. Makes all calls that the editor needs from a host, in their order, from its creation to its end.
class EditorComponent {
public:
    explicit EditorComponent(const QString& folder); // the folder of the editor's library
    ~EditorComponent();
    Q_DISABLE_COPY_MOVE(EditorComponent)

    // False, with an error, if the editor can't be loaded or started.
    bool start(QString& error);
    // Opens the editor's windows inside this one. Returns while some of them are still opening.
    void show(QWidget& window, const QByteArray& windowStates);
    bool isOpeningWindows() const;
    void resize(QSize size);

    bool load(const Project& project);
    // Both change nothing in the editor: compares and the mark of unsaved changes stay. outline() is far quicker: it
    // gives a hash in place of the editor's sounds and settings.
    bool save(Project& project) const;
    bool outline(Project& project) const;

    IClientServices* services() const { return m_services; }
    NS_Utilities::TDocuSaveLoad* document() const;

private:
    HRESULT saveWindows(QByteArray& states) const;
    void end();

    QLibrary m_library;
    HostPorts m_ports;
    HostServices m_hostServices;
    HostMidiOutput m_midiOutput;
    MidiConnection m_portWatch;
    ComPtr<IMPInitialise> m_editor;
    ComPtr<IMPEventFilter> m_eventFilter;
    ComPtr<IPropertyPage> m_page;
    IClientServices* m_services = nullptr;
};
