#include "sync_addon/SyncBar.h"

#include <QPainter>

#include "console/sync/sync_steps.h"
#include "utilities/film_strip.h"
#include "utilities/fonts.h"
#include "utilities/picture.h"

#include "ui_syncBar.h"

namespace {

constexpr const char* alerts[] = {nullptr, // for each error
                                  ":/img/setup/cukv_bar_alert_bulk.png",
                                  ":/img/setup/cukv_bar_alert_sync.png",
                                  ":/img/setup/cukv_bar_alert_sync.png",
                                  ":/img/setup/cukv_bar_alert_firm.png",
                                  ":/img/setup/cukv_bar_alert_port.png",
                                  ":/img/setup/cukv_bar_alert_incorrect.png"};
constexpr QColor windowColor(26, 26, 26); // as all around it
constexpr const char* sendingStrip = ":/img/setup/cukv_bar_sending.png";
constexpr const char* receivingStrip = ":/img/setup/cukv_bar_receiving.png";
constexpr const char* synchronizingStrip = ":/img/setup/cukv_bar_sync_rato.png";

constexpr int frameCount = 3;
enum Frame { Resting = 0, Complete = 2 }; // frame 1 is for a transfer without a text

} // namespace

SyncBar::SyncBar(Kind kind, QWidget* parent)
    : QWidget(parent), m_form(std::make_unique<Ui::syncBar>()),
      m_fillColor(kind == Banks ? QColor(0, 0, 100) : QColor(0, 100, 0)),
      m_strip(kind == Banks ? sendingStrip : synchronizingStrip), m_action(kind == Banks ? "Sending" : "Synchronizing")
{
    m_form->setupUi(this);
    NS_Utilities::adjustFont(this);
    m_form->lblText->setForegroundColor(kind == Banks ? QColor(3, 148, 208) : QColor(0, 204, 0));
    refresh();
}

SyncBar::~SyncBar() = default;

void SyncBar::setDetail(const QString& text)
{
    m_detail = text.isEmpty() ? QString() : ' ' + text;
    refresh();
}

void SyncBar::setFeature(int feature, bool voiceMode)
{
    setDetail(syncSteps::name(feature, voiceMode));
}

void SyncBar::setSending(bool sending)
{
    m_strip = sending ? sendingStrip : receivingStrip;
    m_action = sending ? "Sending" : "Receiving";
    refresh();
}

void SyncBar::setNotice(const QString& text)
{
    m_notice = text;
    refresh();
}

void SyncBar::setPercent(int percent)
{
    if (percent == m_percent)
        return;
    m_percent = percent;
    refresh();
}

void SyncBar::setError(Bulk::Error error)
{
    m_error = error;
    m_percent = 0;
    refresh();
}

void SyncBar::refresh()
{
    update();
    if (m_error == Bulk::NoError) {
        const bool complete = m_percent >= 100;
        const FilmStrip frames(picture(m_strip), frameCount, 1);
        m_form->lblFront->setBackgroundPixmap(frames.frame(complete ? Complete : Resting, 0));
        m_form->lblText->setText(complete ? QString() : m_percent > 0 ? m_action + m_detail : m_notice);
    } else if (m_error < int(std::size(alerts))) { // others have no picture, and leave what is shown
        m_form->lblFront->setBackgroundPixmap(picture(alerts[m_error]));
        m_form->lblText->setText({});
    }
}

void SyncBar::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    painter.fillRect(rect(), windowColor);
    if (m_error == Bulk::NoError && m_percent > 0)
        painter.fillRect(0, 0, width() * m_percent / 100, height(), m_fillColor);
}
