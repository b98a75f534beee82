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

// The loaded editor, from its creation to its very end: the calls that it needs of a host, in their order.
class EditorComponent {
public:
    explicit EditorComponent(const QString& folder); // of its library
    ~EditorComponent();
    Q_DISABLE_COPY_MOVE(EditorComponent)

    // False, with an error, when a part of it is missing.
    bool start(QString& error);
    void show(QWidget& window, const QByteArray& windowStates); // its windows open one after the other
    bool isOpeningWindows() const;
    void resize(QSize size);

    bool load(const Project& project);
    bool save(Project& project) const; // nobody notices, so that it can be done while people work
    void markUnsaved();                // so that people are asked before they open another document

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
