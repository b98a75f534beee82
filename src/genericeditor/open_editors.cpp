/*
 * Takes an add-on's descriptor through the steps of finding or creating its window, attaching it
 * to the memory and showing it in m_container. openAddOnEditors chooses the add-ons,
 * openEditorWindows their descriptors, and openItem runs the steps for one of them, with an
 * Opening to carry the choices along. m_openEditors, keyed by instance and class, tells which
 * window an item already has. Code of the add-ons runs in between and may end this object, so the
 * callers watch themselves through a QPointer and stop once it is null.
 */
#include <QMessageBox>

#include "com/system_objects.h"
#include "genericeditor/gui_thread.h"
#include "genericeditor/main_object.h"
#include "genericeditor/user_interface_server.h"
#include "include/memory_lock.h"
#include "utilities/picture.h"

// Opens the windows that add-ons offer, and carries out their commands. A command is a window that never appears.

namespace {

constexpr QSize editorSize(1014, 679);
// Keeps 14 bits, so numbers up to 16383 stay as they are and 16385 becomes 1.
constexpr int lowInstanceBits = 0x3FFF;

// Whether the system can hold the window and still has a reserve for other programs.
bool hasRoomFor(const AddOnItem& item)
{
    // Both kinds of object must pass. With 8500 in use, 600 needed and a quota of 10000, the sum
    // is 10100 and the window is refused.
    constexpr int reserve = 1000;
    const SystemObjects& system = systemObjects();
    return system.drawingObjects + item->gdiObjects + reserve < system.drawingQuota
           && system.userObjects + item->userObjects + reserve < system.userQuota;
}

} // namespace

void CUserInterfaceServer::openAddOnEditors(const GUID& editorClass, Request request)
{
    const QPointer<CUserInterfaceServer> self = this;
    // A zero class means every add-on. The index 0 then limits each of them to the windows marked
    // OpenAtStart.
    const bool all = editorClass == GUID();
    if (all)
        request.index = 0;
    for (const auto& loaded : m_owner.addOns()) {
        if (all || loaded->editorClass == editorClass)
            openEditorWindows(*loaded, request);
        // The loop runs over m_owner, a member of this object, so it must not take another step
        // once the object is gone.
        if (!self)
            return;
    }
}

void CUserInterfaceServer::openEditorWindows(TAddOnDescriptor& addOn, const Request& request)
{
    // Cleared before anything can fail, so the caller finds null unless showWindow stores a
    // window.
    if (request.window)
        *request.window = nullptr;
    if (!m_owner.memory())
        return;
    const QPointer<CUserInterfaceServer> self = this;
    const bool all = request.index == 0;
    // With index 0 and five descriptors the loop runs from 1 to 5, with index 3 only over 3.
    const int last = all ? addOn.addOn->GetDescriptorCount(nullptr) : request.index;
    QPointer<QWidget> deferred;
    for (int number = all ? 1 : request.index; number <= last; ++number) {
        const AddOnItem item(*addOn.addOn, number, request.flags & Qt::ControlModifier);
        if (!item || (all && !item.has(TEditorDescriptor::OpenAtStart)))
            continue;
        // False ends the whole run: either this object is gone, or attachWindow has finished an
        // action. A window refused for lack of room gives true, and the next item still gets its
        // turn.
        if (!openItem(addOn, item, number, request, deferred) || !self)
            return;
    }
}

bool CUserInterfaceServer::openItem(TAddOnDescriptor& addOn, const AddOnItem& item, int number, const Request& request,
                                    QPointer<QWidget>& deferred)
{
    const QPointer<CUserInterfaceServer> self = this;
    // A descriptor without an instance of its own gets one from its number. Instance and class
    // together form the key, so descriptors that agree in both share one entry in m_openEditors.
    const int instance = item->instance >= 1 ? item->instance : number & lowInstanceBits;
    Opening opening{item,     item->owner ? *item->owner : *addOn.addOn, request, number,
                    instance, editorKey(instance, item->editorClass)};
    const bool isCommand = item.has(TEditorDescriptor::NoLocking);
    // Only the first window gets the picture. A command never shows a window that could take its
    // place.
    if (m_container && request.show && m_openEditors.isEmpty() && !isCommand)
        showSplash();

    // Measured once, before other windows are closed. What closeOtherWindows frees doesn't count
    // for this item.
    const bool room = hasRoomFor(item);
    {
        // The lock covers creating and attaching. It ends with the block, before the window is
        // shown and before the message box starts its own event loop.
        const MemoryLock lock(isCommand ? nullptr : m_owner.memory());
        if (item.has(TEditorDescriptor::CloseOthers))
            closeOtherWindows(opening);
        if (!isCommand && !item.has(TEditorDescriptor::Action))
            CAppServer::PrepareForBusyAction();
        // Looked up after closeOtherWindows, which can change what is open.
        opening.existing = m_openEditors.value(opening.key);
        // An existing window alone doesn't stop a second one: without SingleInstance the item gets
        // a new window beside it.
        const bool reuse = opening.existing && item.has(TEditorDescriptor::SingleInstance);
        if (reuse)
            opening.window = opening.existing;
        else if (room)
            opening.window = createWindow(opening);
        else
            destroyHiddenWindows();
        // A reused window was attached when it was created and must not be attached again.
        if (!self || (opening.window && !reuse && !attachWindow(opening)))
            return false;
    }
    if (opening.window)
        showWindow(opening, deferred);
    if (!request.defer)
        hideSplash();
    // Only a lack of room is reported. If there was room and the add-on returned no window,
    // nothing is said.
    if (!room && !opening.window && item->warnWithoutRoom && m_container)
        QMessageBox::warning(m_container->parentWidget(),
                             item->title ? *item->title : m_container->window()->windowTitle(),
                             tr("No more editor windows can be opened at this time.\n\n"
                                "Please try closing other windows, and try again."));
    return self;
}

// Goes through the descriptors of the same add-on only, and leaves out the number that is being
// opened.
void CUserInterfaceServer::closeOtherWindows(const Opening& opening)
{
    const int count = opening.addOn.GetDescriptorCount(nullptr);
    for (int other = 1; other <= count; ++other) {
        const AddOnItem item(opening.addOn, other, opening.request.flags & Qt::ControlModifier);
        QWidget* window = nullptr;
        if (other != opening.number && item && FindEditor(&item->editorClass, other, &window) == S_OK && window)
            CloseEditor(window);
    }
}

// Returns null without a container, when the add-on declines, or when this object ended during
// CreateEditor.
QWidget* CUserInterfaceServer::createWindow(const Opening& opening)
{
    const QPointer<CUserInterfaceServer> self = this;
    QWidget* window = m_container ? opening.addOn.CreateEditor(opening.instance, nullptr) : nullptr;
    if (!window || !self)
        return nullptr;
    const AddOnItem& item = opening.item;
    window->move(0, 0);
    // Must come before the window is shown, because setWindowFlags hides a visible one.
    if (item.has(TEditorDescriptor::StayOnTop) && !item.has(TEditorDescriptor::Action))
        window->setWindowFlags(window->windowFlags() | Qt::Tool | Qt::WindowStaysOnTopHint);
    // The key belongs to the first window. Further ones are known only in m_windows, so they don't
    // displace it.
    if (!opening.existing) {
        if (item.has(TEditorDescriptor::KeepWhenClosed)) {
            // Closing then merely hides the window, and it stays available for reuse.
            window->setAttribute(Qt::WA_DeleteOnClose, false);
            window->setAttribute(Qt::WA_QuitOnClose, false);
        }
        m_openEditors[opening.key] = window;
    }
    m_windows[window] = {opening.instance, item.has(TEditorDescriptor::OpenAtStart)};
    connect(window, &QObject::destroyed, this, &CUserInterfaceServer::windowDestroyed);
    window->installEventFilter(this);
    return window;
}

bool CUserInterfaceServer::attachWindow(const Opening& opening)
{
    IEditorExtensions* extensions = opening.addOn.GetEditorExtensions(opening.window, nullptr);
    if (extensions)
        extensions->Attach(m_owner.memory());
    // An action does its work while it is being attached and is then dropped, which false reports.
    // KeepAction spares the window, but only if the caller asked for a pointer to it.
    if (!opening.item.has(TEditorDescriptor::Action)
        || (opening.item.has(TEditorDescriptor::KeepAction) && opening.request.window))
        return true;
    if (extensions)
        extensions->Detach();
    // Left to the event loop, so the window still exists while this call returns.
    opening.window->deleteLater();
    return false;
}

void CUserInterfaceServer::showWindow(const Opening& opening, QPointer<QWidget>& deferred)
{
    const Request& request = opening.request;
    const AddOnItem& item = opening.item;
    QWidget* window = opening.window;
    if (request.window)
        *request.window = window;
    // The add-on is told even if the window isn't to be shown. A tag of 0 counts as none, and the
    // number stands in for it.
    opening.addOn.EditorOpened(window, item->windowTag ? item->windowTag : opening.number & lowInstanceBits);
    if (!request.show)
        return;
    if (m_container) {
        // setParent with a parent alone would clear the window flags, and a window that stays on
        // top would become an ordinary child.
        if (window->parentWidget() != m_container)
            window->setParent(m_container, item.has(TEditorDescriptor::StayOnTop) ? window->windowFlags() : Qt::Widget);
        m_container->activateWindow();
    }
    // A visible window keeps its place. A hidden one takes the requested geometry, else the
    // remembered one, else it stays as the add-on made it.
    if (!window->isVisible()) {
        const QRect place = request.geometry ? *request.geometry : m_geometries.value(opening.key);
        if (place.isValid()) {
            window->move(place.topLeft());
            window->resize(place.size());
        }
    }
    const auto show = [this](QWidget* ready) {
        hideSplash();
        ready->show();
        ready->raise();
    };
    if (!request.defer) {
        show(window);
        return;
    }
    // With deferral a window waits until the next one is ready: A is shown when B arrives, and B
    // then waits in its place.
    if (deferred)
        show(deferred);
    deferred = window;
}

// The start-up picture stands where the first window will be.

void CUserInterfaceServer::showSplash()
{
    if (!m_splash) {
        m_splash = new QWidget(m_container);
        m_splash->setGeometry(QRect(QPoint(), editorSize));
        m_splash->setAutoFillBackground(true);
        QPalette palette = m_splash->palette();
        palette.setBrush(QPalette::Window, picture(startPicture));
        m_splash->setPalette(palette);
    }
    m_splash->show();
    m_splash->raise();
    // Paints at once, since creating the window keeps the event loop from doing it.
    m_splash->repaint();
}

void CUserInterfaceServer::hideSplash()
{
    // openItem calls this again after showWindow has already done so, so a second call must find
    // m_splash null.
    if (!m_splash)
        return;
    delete m_splash;
    forgetPicture(startPicture); // at large scales it takes more room than all others
}
