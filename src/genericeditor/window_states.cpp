#include <QApplication>
#include <QDataStream>

#include "genericeditor/gui_thread.h"
#include "genericeditor/main_object.h"
#include "genericeditor/stored_value.h"
#include "genericeditor/user_interface_server.h"
#include "include/memory_lock.h"

// A window's record has four parts: editor key, geometry, private data and window state. Two empty parts end the list.

namespace {

constexpr int recordSize = 4;
constexpr ValueTypes itemTypes = {QMetaType::UnknownType, QMetaType::QString, QMetaType::QRect, QMetaType::QByteArray,
                                  QMetaType::Int};
constexpr unsigned int menuItems = Qt::ControlModifier;

IPersistPrivateData* privateData(QWidget* window)
{
    return qobject_cast<IEditorExtensions*>(window);
}

} // namespace

void CUserInterfaceServer::writeStates(QDataStream& stream)
{
    if (!m_restoring) {
        const MemoryLock lock(m_owner.memory());
        for (QWidget* window : editorWindows()) {
            if (!window->isHidden())
                writeState(stream, *window, *qobject_cast<IEditorExtensions*>(window));
        }
        for (const QVariantList& waiting : m_savedWindows) { // windows that aren't opened yet
            for (const QVariant& item : waiting)
                stream << item;
        }
    }
    stream << QVariant() << QVariant();
}

void CUserInterfaceServer::writeState(QDataStream& stream, QWidget& window, IEditorExtensions& extensions)
{
    IGenericEditorPluginInterface* addOn = nullptr;
    if (extensions.GetAddOn(&addOn) != S_OK || !addOn)
        return;
    const int instance = std::abs(m_windows.value(&window).instance);
    const AddOnItem item(*addOn, instance, false);
    const AddOnItem menuItem(*addOn, instance, true);
    if (!item || item.has(TEditorDescriptor::Action) || !menuItem)
        return;
    QVariant data;
    extensions.SavePrivateData(data);
    stream << QVariant(editorKey(instance, menuItem->editorClass)) << QVariant(QRect(window.pos(), window.size()))
           << data << QVariant(int(window.windowState()));
}

void CUserInterfaceServer::readStates(QDataStream& stream)
{
    if (m_restoring)
        return;
    QList<QVariantList> records;
    for (;;) {
        QVariantList record(recordSize);
        for (QVariant& item : record)
            readValue(stream, item, itemTypes);
        if (!record.first().isValid() || stream.status() != QDataStream::Ok)
            break;
        records.append(record);
    }
    m_savedWindows = records;
    scheduleReopen(true);
}

void CUserInterfaceServer::saveStatesToBuffer()
{
    m_stateBuffer.clear();
    if (m_restoring || !m_container)
        return;
    QDataStream stream(&m_stateBuffer, QIODevice::WriteOnly);
    writeStates(stream);
}

void CUserInterfaceServer::restoreStatesFromBuffer()
{
    if (!m_stateBuffer.isEmpty()) {
        QDataStream stream(std::exchange(m_stateBuffer, {}));
        readStates(stream);
    }
    scheduleReopen(false);
}

void CUserInterfaceServer::scheduleReopen(bool force)
{
    if (m_savedWindows.isEmpty() && !m_owner.firstStart && !force) {
        m_owner.busy = false;
        return;
    }
    if (m_reopenPending.exchange(true))
        return;
    const QPointer<CUserInterfaceServer> self = this;
    GuiThread::post([self] {
        if (self)
            self->reopenSavedEditorWindows();
    });
}

void CUserInterfaceServer::reopenSavedEditorWindows()
{
    m_owner.AddRef(); // the host may release the editor while other events are handled
    const ComPtr<CompIMPInitialise> stays(&m_owner);
    const QPointer<CUserInterfaceServer> self = this;
    m_reopenPending = false;
    m_owner.busy = true;
    if (m_owner.memory() && m_container) {
        m_restoring = true;
        CAppServer::PrepareForBusyAction();
        m_owner.firstStart = false;
        MemoryLock lock(m_owner.memory());
        const bool nothingSaved = m_savedWindows.isEmpty();
        while (self && !m_savedWindows.isEmpty())
            reopenWindow(m_savedWindows.takeFirst(), lock);
        if (self && (nothingSaved || m_openEditors.isEmpty())) // the windows of a project may be from another version
            openAddOnEditors({}, {});
        if (!self)
            return;
        destroyHiddenWindows();
        m_restoring = false;
    }
    m_owner.notifyAddOns(2);
    m_owner.busy = false;
}

void CUserInterfaceServer::reopenWindow(const QVariantList& record, MemoryLock& lock)
{
    const QPointer<CUserInterfaceServer> self = this;
    const auto letOthersWork = [&lock] {
        lock.unlock();
        QCoreApplication::processEvents(QEventLoop::ExcludeUserInputEvents);
        lock.lock();
    };
    const QStringList key = record[0].toString().split(';', Qt::SkipEmptyParts);
    QRect geometry = record[1].toRect();
    constexpr int lowestWindow = 100;
    if (geometry.height() == 1)
        geometry.setHeight(lowestWindow);
    letOthersWork();
    if (!self || key.size() < 2)
        return;

    QWidget* opened = nullptr;
    openAddOnEditors(guidFromUuid(QUuid(key[1])), {key[0].toInt(), menuItems, &geometry, &opened, true, true});
    const QPointer<QWidget> window = opened;
    if (!window)
        return;
    if (IPersistPrivateData* own = privateData(window))
        own->LoadPrivateData(record[2]);
    letOthersWork();
    if (!self || !window)
        return;
    hideSplash();
    window->show();
}
