#include "host/editor_component.h"

#include <QCoreApplication>
#include <QDataStream>
#include <QFile>
#include <QWidget>

#include "app_server/app_server.h"
#include "com/class_objects.h"
#include "com/persist_stream.h"
#include "com/stream.h"
#include "com/task_memory.h"
#include "include/client_services.h"
#include "include/memory_interface.h"
#include "utilities/document.h"

namespace {

template <class Interface> ComPtr<Interface> create(QLibrary& library, const GUID& classId, const GUID& interfaceId)
{
    using GetClassObject = HRESULT (*)(const GUID*, const GUID*, void**);
    const auto getClassObject = reinterpret_cast<GetClassObject>(library.resolve("DllGetClassObject"));
    void* found = nullptr;
    if (!getClassObject || getClassObject(&classId, &IID_IClassFactory, &found) < S_OK)
        return nullptr;
    const ComPtr<IClassFactory> factory(static_cast<IClassFactory*>(found));
    void* object = nullptr;
    return ComPtr<Interface>(
        factory->CreateInstance(nullptr, interfaceId, &object) >= S_OK ? static_cast<Interface*>(object) : nullptr);
}

constexpr auto projectVersion = QDataStream::Qt_6_0; // a newer Qt must read it too

RECT inside(QSize size)
{
    return {0, 0, size.width(), size.height()};
}

} // namespace

EditorComponent::EditorComponent(const QString& folder)
    : m_library(folder + "/unit_kv_genericeditor.so"),
      m_ports([this](int port, MidiBytes message) { deliver(*m_eventFilter, port, message); }), m_hostServices(m_ports),
      m_midiOutput(m_ports)
{
}

EditorComponent::~EditorComponent()
{
    if (m_editor)
        end();
}

bool EditorComponent::start(QString& error)
{
    m_editor = create<IMPInitialise>(m_library, CLSID_EditorMainObject, IID_IMPInitialise);
    if (!m_editor) {
        error = "The editor cannot be loaded: " + m_library.errorString();
        return false;
    }
    m_eventFilter = queryInterface<IMPEventFilter>(m_editor.get(), IID_IMPEventFilter);
    DWORD flags = TMidiFilterContext::forEditor;
    if (m_editor->Initialise(static_cast<IMPPortList*>(&m_hostServices), &m_midiOutput, nullptr, nullptr, &flags)
        < S_OK) {
        error = "The editor cannot be started.";
        return false;
    }
    m_editor->QueryInterface(IID_IClientServices, reinterpret_cast<void**>(&m_services));
    m_portWatch = midiBackEnd()->watchPorts([this] { m_hostServices.tellPortsChanged(); });
    return true;
}

void EditorComponent::show(QWidget& window, const QByteArray& windowStates)
{
    const auto pages = queryInterface<ISpecifyPropertyPages>(m_editor.get(), IID_ISpecifyPropertyPages);
    CAUUID classes;
    if (!pages || pages->GetPages(&classes) < S_OK)
        return;
    m_page = create<IPropertyPage>(m_library, *classes.pElems, IID_IPropertyPage);
    CoTaskMemFree(classes.pElems);

    IUnknown* editor = m_editor.get();
    m_page->SetObjects(1, &editor);
    const RECT place = inside(window.size());
    m_page->Activate(&window, &place, false);
    if (!windowStates.isEmpty()) {
        QDataStream stream(windowStates);
        stream.setVersion(projectVersion);
        m_services->LoadWindowStates(&stream);
    }
    constexpr int show = 5;
    m_page->Show(show);
}

void EditorComponent::resize(QSize size)
{
    const RECT place = inside(size);
    if (m_page)
        m_page->Move(&place);
}

HRESULT EditorComponent::saveWindows(QByteArray& states) const
{
    QDataStream stream(&states, QIODevice::WriteOnly);
    stream.setVersion(projectVersion);
    return m_services->SaveWindowStates(&stream);
}

bool EditorComponent::isOpeningWindows() const
{
    QByteArray states;
    return saveWindows(states) == S_FALSE;
}

bool EditorComponent::load(const Project& project)
{
    const auto persistence = queryInterface<IPersistStream>(m_editor.get(), IID_IPersistStream);
    const ComPtr<MemoryStream> stream(new MemoryStream(project.editor));
    if (!persistence || persistence->Load(stream.get()) != S_OK)
        return false;
    if (!project.document.isEmpty()) {
        QString path = project.document;
        document()->DSL_setWorkingDirectry(path);
        document()->DSL_setFileHash(project.documentHash);
        document()->DSL_updateDocumentStatus(path);
    }
    const bool isMissing = !project.document.isEmpty() && !QFile::exists(project.document);
    if (isMissing)
        document()->DSL_noteFileMissing();
    const bool isFileKnown = project.document.isEmpty() || isMissing || document()->DSL_isFileUnchanged();
    if (!isFileKnown)                           // The file was written since, and may have other sounds.
        document()->DSL_setFileHash("unknown"); // No file has this hash, so a save asks before it replaces the file.
    // Of a project of an older version, only this is known. With another multi, the document may differ from its file.
    const bool wasUnchanged = project.savedContent.isEmpty() && !project.isUnsaved && !project.hasOtherMulti;
    if (isFileKnown && wasUnchanged)
        document()->DSL_noteUnchanged();
    else
        document()->DSL_setSavedContent(isFileKnown ? project.savedContent : QByteArray());
    if (project.hasOtherMulti)
        document()->DSL_noteOtherMulti();
    return true;
}

bool EditorComponent::outline(Project& project) const
{
    project.editor = document()->DSL_hashOfProject();
    project.isUnsaved = document()->DSL_hasOwnChanges();
    project.document = document()->DSL_documentPath();
    project.documentHash = document()->DSL_fileHash();
    project.hasOtherMulti = document()->DSL_hasOtherMulti();
    project.savedContent = document()->DSL_savedContent();
    QByteArray windows;
    const HRESULT result = saveWindows(windows);
    if (result == S_OK) // S_FALSE: some windows aren't open yet, and the states from before are better
        project.windows = windows;
    return result >= S_OK;
}

bool EditorComponent::save(Project& project) const
{
    const auto persistence = queryInterface<IPersistStream>(m_editor.get(), IID_IPersistStream);
    const ComPtr<MemoryStream> stream(new MemoryStream);
    if (!outline(project) || !persistence || persistence->Save(stream.get(), false) != S_OK)
        return false;
    project.editor = stream->bytes();
    return true;
}

NS_Utilities::TDocuSaveLoad* EditorComponent::document() const
{
    const auto memory = queryInterface<IMemAPI>(m_editor.get(), IID_IMemAPI);
    return memory ? dynamic_cast<NS_Utilities::TDocuSaveLoad*>(memory->MAPI_qself()) : nullptr;
}

// The editor takes itself apart in the event loop. It holds the application server until that is done.
void EditorComponent::end()
{
    m_portWatch.reset();
    if (m_page)
        m_page->Deactivate();
    m_page.reset();
    m_editor->Terminate();
    m_services = nullptr;
    m_eventFilter.reset();
    m_editor.reset();
    while (CAppServer::s_marshallDispatcher)
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
}
