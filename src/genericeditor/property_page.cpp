/*
 * Puts the editor's windows into a window of the host and takes them out again. SetObjects
 * supplies the editor, Activate builds a wrapper with a menu bar and a container in it, Show opens
 * the stored windows, and Deactivate or the destructor stores and closes them. Calls that touch
 * widgets belong on the GUI thread, so putOff posts those from elsewhere, and also those that
 * arrive while the editor's busy flag is set. The flag is kept in the editor and not in the page.
 */
#include "genericeditor/property_page.h"

#include <QApplication>
#include <QMenuBar>

#include "genericeditor/entry_points.h"
#include "genericeditor/gui_thread.h"
#include "genericeditor/user_interface_server.h"
#include "include/memory_interface.h"
#include "utilities/com_functions.h"

namespace {

const QString title = QStringLiteral("CORDA-UNIT KV");
constexpr SIZE pageSize{1014, 679};
constexpr QColor background(181, 181, 181);

QSize sizeOf(const RECT& rectangle)
{
    return {rectangle.right - rectangle.left, rectangle.bottom - rectangle.top};
}

// Gives the editor the focus as soon as the host's window is active, so that its keys work at once.
void hostWindowActivated(QObject* wrapper, int active)
{
    auto* editor = static_cast<CForeignWindowWrapper*>(wrapper);
    // An open menu or dialog keeps the focus, and so does a widget inside the editor that already
    // has it. If nothing in the window has the focus, the central widget gets it.
    if (active && !QApplication::activePopupWidget() && !QApplication::activeModalWidget()
        && !editor->isAncestorOf(editor->window()->focusWidget()) && editor->centralWidget())
        editor->centralWidget()->setFocus(Qt::OtherFocusReason);
}

// While it exists, the memory interface ignores what happens to widgets.
class IgnoredChanges {
public:
    explicit IgnoredChanges(IMemAPI* memory) : m_memory(memory) { ignore(true); }
    ~IgnoredChanges() { ignore(false); }
    Q_DISABLE_COPY_MOVE(IgnoredChanges)

private:
    void ignore(bool on)
    {
        if (m_memory)
            m_memory->MAPI_setIgnoreIntermediateChanges(on);
    }
    IMemAPI* m_memory;
};

} // namespace

CompIPropertyPage::CompIPropertyPage() : m_server(CAppServer::Instance())
{
    ObjectCount::raise();
}

// The page gives up its reference to the editor here: on the GUI thread through m_editor,
// elsewhere through the shared pointer that the posted call holds. After a completed Deactivate
// the wrapper is null and nothing is left to remove.
CompIPropertyPage::~CompIPropertyPage()
{
    if (GuiThread::isCurrent()) {
        removeUserInterface(m_editor.get(), m_wrapper);
    } else { // the call may run after this object's end
        GuiThread::postAndWait([editor = std::shared_ptr<CompIMPInitialise>(m_editor.release(), ReleaseReference()),
                                wrapper = m_wrapper] { removeUserInterface(editor.get(), wrapper); });
    }
    ObjectCount::lowerWithApplication();
    GuiThread::post([server = m_server] { server->release(); });
}

// A postponed call enters the same method again and asks here once more, so it is put off anew for
// as long as the editor is busy. Callers return S_OK for a postponed call; its real result is
// dropped.
bool CompIPropertyPage::putOff(bool isBusy, std::function<HRESULT()> call)
{
    const bool isGuiThread = GuiThread::isCurrent();
    if (isGuiThread && !isBusy)
        return false;
    // This reference keeps the page alive until the postponed call has run, even if the host lets
    // go of it before.
    AddRef();
    const auto postponed = [self = std::shared_ptr<CompIPropertyPage>(this, ReleaseReference()), call] { call(); };
    if (isGuiThread)
        GuiThread::postLater(postponed);
    else
        GuiThread::post(postponed);
    return true;
}

// An object of another class leaves the page without an editor, and Activate, Show and Move then
// fail. A count other than 1 keeps the editor that was set before.
HRESULT CompIPropertyPage::SetObjects(ULONG count, IUnknown** objects)
{
    if (!objects || count != 1)
        return S_OK;
    auto* editor = dynamic_cast<CompIMPInitialise*>(objects[0]);
    // m_editor releases what it holds, so it needs a reference of its own.
    if (editor)
        editor->AddRef();
    m_editor.reset(editor);
    return S_OK;
}

// The strings, even the empty ones, are allocated for the caller, who frees them with
// CoTaskMemFree.
HRESULT CompIPropertyPage::GetPageInfo(PROPPAGEINFO* info)
{
    if (!info)
        return E_INVALIDARG;
    *info = {sizeof(PROPPAGEINFO),       CreateOLEString(title),     pageSize,
             CreateOLEString(QString()), CreateOLEString(QString()), 0};
    return S_OK;
}

HRESULT CompIPropertyPage::Activate(QWidget* parent, const RECT* rectangle, bool modal)
{
    if (!m_editor)
        return E_FAIL;
    if (!parent || !rectangle)
        return E_INVALIDARG;
    // The host's rectangle may be gone when the call runs, so it is copied; the window is watched
    // by a QPointer and the call fails if it was deleted meanwhile.
    if (putOff(m_editor->busy, [this, window = QPointer<QWidget>(parent), place = *rectangle, modal] {
            return window ? Activate(window, &place, modal) : E_FAIL;
        }))
        return S_OK;
    // A second Activate on a page that has its wrapper changes nothing, not even the place.
    if (!m_wrapper) {
        m_editor->busy = true;
        buildUserInterface(*parent, *rectangle);
        m_editor->busy = false;
    }
    return S_OK;
}

void CompIPropertyPage::buildUserInterface(QWidget& parent, const RECT& rectangle)
{
    const QPoint corner(rectangle.left, rectangle.top);
    const QSize size = sizeOf(rectangle);
    m_wrapper = new CForeignWindowWrapper(&parent, &corner, &size, hostWindowActivated);
    m_wrapper->setAutoFillBackground(true);
    QPalette palette = m_wrapper->palette();
    for (const QPalette::ColorRole role : {QPalette::Window, QPalette::Light, QPalette::Dark})
        palette.setBrush(role, background);
    m_wrapper->setPalette(palette);

    QPointer<QWidget>& container = m_editor->container;
    // The editor keeps the pointer to the container. Once the widget is deleted the QPointer is
    // null, and the next page makes a new one.
    if (!container)
        container = new QWidget;
    container->setWindowTitle(title);
    container->setFocusPolicy(Qt::ClickFocus);
    m_wrapper->setCentralWidget(container);

    if (CUserInterfaceServer* server = m_editor->userInterface()) {
        m_wrapper->menuBar()->setEnabled(false); // until an editor window is there
        server->setMenuBarAndContainer(m_wrapper->menuBar(), container);
        server->buildMenuBar();
    }
    container->show();
    container->setFocus(Qt::OtherFocusReason);
}

HRESULT CompIPropertyPage::Show(int command)
{
    if (!m_editor)
        return E_FAIL;
    if (putOff(m_editor->busy, [this, command] { return Show(command); }))
        return S_OK;
    // This is asked only after putOff, because an Activate made just before may itself be waiting
    // and the wrapper may come with it.
    if (!m_wrapper)
        return E_UNEXPECTED;
    switch (command) {
    case 0:
        m_wrapper->hide();
        return S_OK;
    case 1:
    case 5:
        m_editor->busy = true; // until the windows are open again
        m_wrapper->show();
        m_editor->userInterface()->restoreStatesFromBuffer();
        return S_OK;
    default:
        return E_INVALIDARG;
    }
}

HRESULT CompIPropertyPage::Move(const RECT* rectangle)
{
    if (!m_editor)
        return E_FAIL;
    if (!rectangle)
        return E_INVALIDARG;
    if (putOff(m_editor->busy, [this, place = *rectangle] { return Move(&place); }))
        return S_OK;
    // Only the size is taken over: a rectangle from (10, 20) to (1024, 699) gives 1014 by 679, and
    // the position is ignored.
    if (m_wrapper)
        m_wrapper->resize(sizeOf(*rectangle));
    return S_OK;
}

HRESULT CompIPropertyPage::Deactivate()
{
    if (!m_editor)
        return S_OK;
    // The host's thread waits for the GUI thread. If windows are being restored at that moment,
    // the inner call puts itself off, and the host goes on before they are removed.
    if (!GuiThread::isCurrent()) {
        if (m_wrapper)
            m_wrapper->myRemoveParent();
        AddRef();
        GuiThread::postAndWait(
            [self = std::shared_ptr<CompIPropertyPage>(this, ReleaseReference())] { self->Deactivate(); });
        return S_OK;
    }
    // Waits only while windows are being opened, not for those that are still to come.
    const CUserInterfaceServer* server = m_editor->userInterface();
    if (!putOff(server && server->isRestoring(), [this] { return Deactivate(); })) {
        removeUserInterface(m_editor.get(), m_wrapper);
        // The editor is let go of only after the removal, which needs its server and memory.
        m_editor.reset();
    }
    return S_OK;
}

// Static and given all it needs, so that the destructor can have it run without the page. A null
// wrapper means that the interface was never built or is already gone; without an editor or server
// only the wrapper is deleted.
void CompIPropertyPage::removeUserInterface(CompIMPInitialise* editor, QPointer<CForeignWindowWrapper> wrapper)
{
    if (!wrapper)
        return;
    CUserInterfaceServer* server = editor ? editor->userInterface() : nullptr;
    if (server) {
        const IgnoredChanges ignored(editor->memory());
        editor->busy = true;
        wrapper->hide();
        server->destroyHiddenWindows();
        // The states have to be stored while the windows are still open, since the next Show
        // restores them from this buffer. Hidden windows are destroyed before that.
        server->saveStatesToBuffer();
        server->doCloseAllWindows();
        // The server holds the wrapper's menu bar and must forget it before the wrapper is deleted
        // below.
        server->setMenuBarAndContainer(nullptr, nullptr);
        editor->notifyAddOns(1);
        editor->busy = false;
    }
    delete wrapper;
}
