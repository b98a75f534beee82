#include "widgets/keyboard/CDrumKeyboard.h"

#include <QMouseEvent>

void CDrumKeyboard::mousePressEvent(QMouseEvent* event)
{
    const QPoint position = event->position().toPoint();
    if (event->button() != Qt::LeftButton) {
        playNote(-1, position); // A menu will take the release.
        QWidget::mousePressEvent(event);
        return;
    }
    startSwitching(position);
    playNote(getKeyFromPosCalcWidthArea(position), position);
}

void CDrumKeyboard::mouseMoveEvent(QMouseEvent* event)
{
    if (!event->buttons().testFlag(Qt::LeftButton))
        return;
    const QPoint position = event->position().toPoint();
    switchTo(position);
    if (const int note = getKeyFromPos(position); note != getMouseNoteState())
        playNote(note, position);
}

void CDrumKeyboard::repaintScreenPrimitive(QPainter& painter)
{
    drawSwitches(painter);
    drawHeldKeys(painter);
}
