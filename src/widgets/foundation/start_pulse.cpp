/*
 * Prepares eleven pictures of the frame once, from nothing to full strength, and lets a timer show
 * them down and up again.
 */
#include "widgets/foundation/start_pulse.h"

#include <QPainter>

#include "widgets/foundation/CExpress.h"

namespace {

QPixmap faded(const QPixmap& picture, double opacity)
{
    QPixmap result(picture.size());
    // Without the ratio, a dense screen's picture would be drawn too small into the copy.
    result.setDevicePixelRatio(picture.devicePixelRatio());
    result.fill(Qt::transparent);
    QPainter painter(&result);
    painter.setOpacity(opacity);
    painter.drawPixmap(0, 0, picture);
    return result;
}

} // namespace

StartPulse::StartPulse(CExpress& frame) : QObject(&frame), m_frame(frame)
{
    m_pictures.back() = frame.backgroundPixmap();
    // Picture 0 stays null, which is the invisible end. Picture 5 gets an opacity of 116 / 255,
    // about 0.45.
    if (!m_pictures.back().isNull())
        for (int i = 1; i < 10; ++i)
            m_pictures[i] = faded(m_pictures.back(), 256 * i / 11 / 255.0);
    connect(&m_timer, &QTimer::timeout, this, &StartPulse::showNext);
    m_timer.start(100);
}

void StartPulse::showNext()
{
    m_step = (m_step + 1) % 20;
    // Steps 1, 10 and 19 show pictures 9, 0 and 9; step 0 shows the full one.
    if (!m_frame.isHidden())
        m_frame.setBackgroundPixmap(m_pictures[std::abs(10 - m_step)]);
}
