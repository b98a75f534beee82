#include "genericeditor/host_tear_offs.h"

#include <QFileInfo>
#include <QUrl>

#include "com/module_path.h"
#include "com/task_memory.h"
#include "genericeditor/gui_thread.h"
#include "include/memory_interface.h"
#include "utilities/com_functions.h"

namespace {

template <class Value, class Given> void give(Value* out, Given value)
{
    if (out)
        *out = value;
}

QString iconUrl(const QString& name)
{
    const QString library = modulePath(reinterpret_cast<const void*>(&iconUrl));
    return QUrl::fromLocalFile(QFileInfo(library).absolutePath() + '/' + name).toString();
}

} // namespace

void* HostTearOffs::find(const GUID& interfaceId)
{
    if (interfaceId == IID_IMPServices)
        return static_cast<IMPServices*>(&services);
    if (interfaceId == IID_IMPEventFilter)
        return static_cast<IMPEventFilter*>(&eventFilter);
    if (interfaceId == IID_IPersistStream)
        return static_cast<IPersistStream*>(&persistence);
    if (interfaceId == IID_IMPNotificationSink)
        return static_cast<IMPNotificationSink*>(&sink);
    if (interfaceId == IID_ISpecifyPropertyPages)
        return static_cast<ISpecifyPropertyPages*>(&pages);
    return nullptr;
}

HRESULT CompISpecifyPropertyPages::GetPages(CAUUID* pages)
{
    if (!pages)
        return E_OUTOFMEMORY;
    *pages = {};
    auto* page = static_cast<GUID*>(CoTaskMemAlloc(sizeof(GUID)));
    if (!page)
        return E_OUTOFMEMORY;
    *page = CLSID_EditorPropertyPage;
    *pages = {1, page};
    return S_OK;
}

HRESULT CompIMPServices::TotalRecall(bool flag, IMPClientProgressHandler* progress, ULONG number)
{
    IMemAPI* memory = m_owner.memory();
    return memory ? memory->MAPI_totalRecall(nullptr, flag, number, progress, nullptr) : E_UNEXPECTED;
}

HRESULT CompIMPServices::NumberToString(int number, unsigned short** text)
{
    if (!text)
        return E_UNEXPECTED;
    *text = CreateOLEString(QString::number(number));
    return S_OK;
}

HRESULT CompIMPServices::CancelRecall()
{
    if (m_owner.memory())
        m_owner.memory()->MAPI_cancelRecall();
    return E_ABORT;
}

HRESULT CompIMPServices::GetIconUrls(unsigned short** off, unsigned short** on)
{
    if (off)
        *off = CreateOLEString(iconUrl(QStringLiteral("icon_host_off.png")));
    if (on)
        *on = CreateOLEString(iconUrl(QStringLiteral("icon_host_on.png")));
    return S_OK;
}

HRESULT CompIMPServices::RecallFeatureSet(ULONG* a, unsigned short** name, ULONG* b, bool* c, ULONG* d)
{
    IMemAPI* memory = m_owner.memory();
    if (memory && memory->MAPI_recallFeatureSet(a, name, b, c, d) >= S_OK)
        return S_OK;
    if (name)
        *name = CreateOLEString(QStringLiteral("All;Current"));
    give(a, 1U);
    give(b, 0U);
    give(c, memory && !(memory->MAPI_online() & 1));
    give(d, 0U);
    return S_OK;
}

HRESULT CompIMPNotificationSink::OnNotify(const tagMPMSG* message)
{
    if (!message)
        return E_POINTER;
    if (message->id != messagePortsChanged)
        return m_owner.memory() ? m_owner.memory()->MAPI_MPNotify(*message) : S_FALSE;
    if (GuiThread::isCurrent())
        return m_owner.portsChanged();
    AddRef();
    GuiThread::post(
        [owner = std::shared_ptr<CompIMPInitialise>(&m_owner, ReleaseReference())] { owner->portsChanged(); });
    return S_FALSE;
}
