#include "mainEditor_addon/shell/mode_sync.h"

#include "console/device/identity_request.h"
#include "console/name_map/editor_state.h"
#include "console/sync/sync_managers.h"
#include "mainEditor_addon/foundation/view_host.h"
#include "memapi/editor_interface.h"
#include "memapi/notifiers.h"
#include "utilities/picture.h"

#include "ui_ModeSync.h"

namespace {

constexpr int pictureCount = 4;
constexpr int synchronisingPicture = 3;

} // namespace

ModeSync::ModeSync(ViewHost& window)
    : QFrame(&window), m_window(window), m_form(std::make_unique<Ui::ModeSync>()),
      m_onlinePictures(picture(QStringLiteral(":/img/sync/cukv_nsw_on_offline.png")), 1, pictureCount), m_cover(this)
{
    m_form->setupUi(this);
    m_cover.setGeometry(rect());
    m_cover.raise();
    m_cover.hide();
    connect(m_form->btnOnline, &QAbstractButton::clicked, this, &ModeSync::onlineClicked);
}

ModeSync::~ModeSync() = default;

void ModeSync::attach(ZebIMemAPI& memory)
{
    m_memory = &memory;
    m_online = CSimpleNotifier::Create(memory, this, QStringLiteral("00kEditorState/kOnline"), 0,
                                       SLOT(onlineChanged(int)), m_online);
    m_online->setAlwaysUpdate(true); // reports even values that getValue() has read before
    memory.assignEditContext(this, -1, -1, -1);
    showOnlineState();
}

void ModeSync::onlineClicked()
{
    if (!m_online || m_synchronising)
        return;
    if (m_online->getValue() == Online)
        m_online->setValue(DeviceAnswers);
    else
        startSync();
}

void ModeSync::startSync()
{
    m_memory->allowSync(ZebIMemAPI::SyncWish::Click);
    if (!m_window.isTransferring())
        return; // a window asks first what to bring into step, or nothing has begun
    connect(m_memory->identityRequest(), &CIdentityRequest::emitTimeOutErr, this, &ModeSync::syncCompleted);
    connect(m_memory->autoSyncManager(), &CSyncManager::syncAbort, this, &ModeSync::syncCompleted);
    connect(m_memory->autoSyncManager(), &CSyncManager::syncError, this, &ModeSync::syncCompleted);
    m_synchronising = true;
    showOnlineState();
}

void ModeSync::onlineChanged(int state)
{
    m_onlineState = state;
    if (state != Offline && m_synchronising)
        syncCompleted();
    else
        showOnlineState();
}

void ModeSync::syncCompleted()
{
    disconnect(m_memory->identityRequest(), nullptr, this, nullptr);
    disconnect(m_memory->autoSyncManager(), nullptr, this, nullptr);
    m_synchronising = false;
    showOnlineState();
}

void ModeSync::showOnlineState()
{
    m_form->bgOnline->setBackgroundPixmap(
        m_onlinePictures.frame(0, m_synchronising ? synchronisingPicture : m_onlineState));
}

void ModeSync::compareMode(bool on)
{
    if (on) {
        QPixmap veil(size());
        veil.fill(m_window.compareColor());
        m_cover.setPixmap(veil);
    }
    m_cover.setVisible(on);
}
