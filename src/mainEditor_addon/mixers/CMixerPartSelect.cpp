/*
 * Draws a strip's select button with its label and two lamps, and extends its clickable area over
 * the strip. Note messages change a count of held notes, and the note lamp is lit while that count
 * is above zero or the afterglow timer runs. The setters only store state and ask for a repaint,
 * and paintEvent turns it into pixels.
 */
#include "mainEditor_addon/mixers/CMixerPartSelect.h"

#include <chrono>

#include <QPainter>

#include "utilities/picture.h"
#include "widgets/buttons/COnOffButton.h"

using namespace std::chrono_literals;

CMixerPartSelect::CMixerPartSelect(QWidget* mixer, QWidget* strip, const QString& label, const QString& pictureName,
                                   const QPoint& position)
    : CRadioButton(mixer), m_label(label), m_picture(picture(pictureName)),
      m_noteLamp(picture(":/img/mixer/cukv_led_midi.png"))
{
    setOnTrigger(buttonPush);
    const QSize rows = m_picture.deviceIndependentSize().toSize(); // the picture has two rows: not chosen, chosen
    // Half the height is one row: a picture of 40 by 30 makes a button of 40 by 15.
    setGeometry({position, QSize(rows.width(), rows.height() / 2)});

    auto* clickArea = new COnOffButton(strip);
    clickArea->setCheckable(false);
    clickArea->setOnStateTrigger(COnOffButton::buttonPush);
    clickArea->setOffStateTrigger(COnOffButton::buttonPush);
    clickArea->setGeometry(strip->rect().adjusted(0, 5, 0, 0));
    // Behind its siblings, so that the strip's controls get their clicks first.
    clickArea->lower();
    connect(clickArea, &COnOffButton::clicked, this, [this] {
        click();
        setFocus();
    });

    m_afterglow.setSingleShot(true);
    m_afterglow.setInterval(100ms);
    // The timer is no longer active at this point, so the repaint shows the lamp dark.
    connect(&m_afterglow, &QTimer::timeout, this, qOverload<>(&QWidget::update));
}

void CMixerPartSelect::setEditFlagImage(const QString& pictureName)
{
    m_editLamp = picture(pictureName);
    update();
}

void CMixerPartSelect::setEditFlag(bool edited)
{
    m_edited = edited;
    update();
}

void CMixerPartSelect::setNoteOn(bool on)
{
    // After two notes on, the first off leaves the count at 1 and the lamp lit; the second starts
    // the afterglow. An off without a held note is ignored, which keeps the count from going below
    // zero.
    if (on) {
        ++m_heldNotes;
        m_afterglow.stop();
    } else if (m_heldNotes > 0 && --m_heldNotes == 0) {
        m_afterglow.start();
    }
    update();
}

void CMixerPartSelect::clearNoteOn()
{
    // No afterglow here: the lamp goes dark at once.
    m_heldNotes = 0;
    m_afterglow.stop();
    update();
}

void CMixerPartSelect::compareMode(bool on)
{
    // Outside a compare the picture serves only for the button's size.
    setnSubImages(on ? 2 : 0);
    setCombinedImage(on ? m_picture : QPixmap());
}

void CMixerPartSelect::paintEvent(QPaintEvent* event)
{
    // The base class paints first, or it would cover the label and lamps.
    CRadioButton::paintEvent(event);
    QPainter painter(this);
    painter.setPen(Qt::white);
    painter.drawText(rect().adjusted(0, 0, -2, 0), Qt::AlignCenter, m_label);
    if (m_edited)
        painter.drawPixmap(QPointF(width() - m_editLamp.deviceIndependentSize().width() - 1, 1), m_editLamp);
    if (isNoteLampLit())
        painter.drawPixmap(QPointF(2, (height() - static_cast<int>(m_noteLamp.deviceIndependentSize().height())) / 2),
                           m_noteLamp);
}
