#include "mainEditor_addon/foundation/overlays.h"

#include <algorithm>
#include <chrono>

#include <QApplication>
#include <QTimer>

#include "include/client_services.h"
#include "mainEditor_addon/foundation/view_host.h"
#include "mainEditor_addon/foundation/window_values.h"
#include "memapi/editor_interface.h"
#include "utilities/picture.h"
#include "widgets/value_fields/CNameEditor.h"

using namespace std::chrono_literals;

namespace {

constexpr auto unseenTime = 250ms; // the picture shows only after this time, so that a short wait makes no flash

struct Look {
    const char* picture;
    QColor color;
};
constexpr QColor lockedColor(54, 181, 186, 153);
constexpr QColor waitingColor(54, 181, 186, 51);
constexpr Look looks[] = {
    {":/img/common/cukv_txt_paralocked.png", lockedColor},
    {":/img/common/cukv_txt_job.png", lockedColor},
    {":/img/common/cukv_txt_please_wait.png", waitingColor},
};

// Drops what is being typed.
void abortFocusedInput(const QWidget& window)
{
    QWidget* focus = QApplication::focusWidget();
    if (!focus || !window.isAncestorOf(focus))
        return;
    if (auto* name = qobject_cast<CNameEditor*>(focus)) {
        name->forceAbort();
        name->clearFocus();
        name->parentWidget()->setFocus();
    } else if (auto* line = qobject_cast<NS_Utilities::CCustomLineEdit*>(focus)) {
        emit line->abortEdit();
    }
}

} // namespace

Overlays::~Overlays()
{
    for (const Kind kind : {Locked, Job, Waiting})
        hide(kind);
}

void Overlays::show(Kind kind, QWidget& container)
{
    if (isShown(kind))
        return;
    if (!isAnyShown()) {
        QWidget* focus = QApplication::focusWidget();
        m_focus = focus && container.isAncestorOf(focus) ? focus : nullptr;
        m_freeze.emplace(container);
    }
    auto* label = new QLabel(&container);
    label->setAlignment(Qt::AlignCenter);
    label->setGeometry(container.rect());
    label->show();
    label->raise();
    if (m_focus)
        label->setFocus();
    m_labels[kind] = label;
    QTimer::singleShot(unseenTime, label, [label, kind] {
        QPalette colors;
        colors.setColor(QPalette::Window, looks[kind].color);
        label->setPalette(colors);
        label->setAutoFillBackground(true);
        label->setPixmap(picture(looks[kind].picture));
    });
}

void Overlays::hide(Kind kind)
{
    if (!isShown(kind))
        return;
    const bool hadFocus = m_labels[kind]->hasFocus();
    delete m_labels[kind];
    if (isAnyShown())
        return;
    m_freeze.reset();
    if (hadFocus && m_focus && m_focus->isVisible())
        m_focus->setFocus();
    m_focus = nullptr;
}

bool Overlays::isAnyShown() const
{
    return std::ranges::any_of(m_labels, [](const QPointer<QLabel>& label) { return !label.isNull(); });
}

// ViewHost's side: when the pictures are shown.

QWidget* ViewHost::container() const
{
    QWidget* container = nullptr;
    return m_services && m_services->GetMainWidget(&container) >= S_OK ? container : nullptr;
}

// Answers whether anything changed.
bool ViewHost::cover(Overlays::Kind kind, bool on)
{
    QWidget* windows = container();
    if (!windows || on == m_overlays.isShown(kind))
        return false;
    if (on) {
        abortFocusedInput(*this);
        m_overlays.show(kind, *windows);
    } else {
        m_overlays.hide(kind);
    }
    if (m_memory)
        m_memory->setMenuBarDisabled(on);
    return true;
}

void ViewHost::selfLock(bool on)
{
    cover(Overlays::Locked, on);
}

void ViewHost::selfJob(bool on)
{
    cover(Overlays::Job, on);
}

void ViewHost::waitBulk(bool on)
{
    if (on && cover(Overlays::Waiting, true) && m_memory) {
        m_memory->setDialogOpen(true);
        m_memory->tryAcquireTransfer(TransferHolder::Window); // fails while another transfer runs
    } else if (!on && m_overlays.isShown(Overlays::Waiting)) {
        if (m_memory) {
            m_memory->flushReceiveQueue();
            m_memory->releaseTransfer(TransferHolder::Window);
            m_memory->setDialogOpen(false);
        }
        cover(Overlays::Waiting, false);
    }
}

bool ViewHost::takeDevice()
{
    return !m_memory || m_memory->tryAcquireTransfer(TransferHolder::Window);
}

void ViewHost::leaveDevice()
{
    if (m_memory && !m_overlays.isShown(Overlays::Waiting))
        m_memory->releaseTransfer(TransferHolder::Window);
}

// Locks the windows while the device compares or plays a sound to listen to: edits would be lost.
void ViewHost::selfCompare(bool on)
{
    m_deviceCompares = on;
    selfLock(m_deviceCompares || m_deviceAuditions);
}

void ViewHost::selfAudition(bool on)
{
    if (on && m_selection.voiceMode() && isOnline()) {
        setValue("kEditorState/kOnline", DeviceAnswers); // the device has left the voice that is edited
        return;
    }
    m_deviceAuditions = on;
    selfLock(m_deviceCompares || m_deviceAuditions);
}

void ViewHost::removeOverlays()
{
    selfLock(false);
    selfJob(false);
    waitBulk(false);
}
