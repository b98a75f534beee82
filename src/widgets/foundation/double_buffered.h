#pragma once

#include <QEvent>
#include <QPainter>
#include <QPixmap>
#include <QWidget>

#include "com/api.h"

// Draws a widget from a picture of its own, which is made anew only after something visible changed:
//
//     class CLamp : public DoubleBuffered<QWidget> {
//         void repaintScreenPrimitive(QPainter& painter) override { ... the whole picture ... }
//         void setLit(bool lit) { m_lit = lit; redraw(); }
//     };
//
// To draw on top of the picture, override paintEvent(). A widget that is blank needs no picture.
template <class Widget> class KV_API DoubleBuffered : public Widget {
public:
    using Widget::Widget;

    virtual void polish() {} // Is called once, before the widget is first shown.
    virtual QPixmap* doubleBufferPixmap() { return &m_erasePixmap; }
    virtual bool doubleBufferUpdate() { return m_stale; }
    virtual void setDoubleBufferUpdate(bool stale) { m_stale = stale; }
    virtual void repaintScreenPrimitive(QPainter& painter) = 0;
    // Override it if a picture already looks like the widget. This picture is then shown, and repaintScreenPrimitive()
    // isn't called.
    virtual QPixmap finishedPicture() const { return {}; }
    virtual bool isBlank() const { return false; }

    void updateErasePixmap() { setDoubleBufferUpdate(true); }

    void redraw()
    {
        updateErasePixmap();
        this->update();
    }

    void flushErasePixmap(bool force)
    {
        if (!force && this->isHidden())
            return;
        const qreal pixelRatio = this->devicePixelRatio();
        const QSize pixels = this->size() * pixelRatio;
        if (!doubleBufferUpdate() && doubleBufferPixmap()->size() == pixels)
            return;

        QPixmap picture = finishedPicture();
        if (picture.isNull() && !pixels.isEmpty() && !isBlank()) {
            picture = QPixmap(pixels);
            picture.setDevicePixelRatio(pixelRatio);
            picture.fill(Qt::transparent);
            QPainter painter(&picture);
            painter.setRenderHint(QPainter::SmoothPixmapTransform); // for screens between 100 and 200 %
            painter.setFont(this->font());
            painter.setPen(this->palette().color(this->foregroundRole()));
            repaintScreenPrimitive(painter);
        }
        *doubleBufferPixmap() = picture;
        setDoubleBufferUpdate(false);
    }

    bool event(QEvent* event) override
    {
        switch (event->type()) {
        case QEvent::Polish:
            // The event never reaches the style, which would add hover effects to widgets that it does not draw.
            updateErasePixmap();
            polish();
            return true;
        case QEvent::EnabledChange:
        case QEvent::FontChange:
            updateErasePixmap();
            break;
        case QEvent::Show:
            flushErasePixmap(true);
            break;
        case QEvent::Paint:
            flushErasePixmap(true);
            QPainter(this).drawPixmap(0, 0, *doubleBufferPixmap());
            break;
        default:
            break;
        }
        return Widget::event(event);
    }

protected:
    void paintEvent(QPaintEvent*) override {}

private:
    QPixmap m_erasePixmap;
    bool m_stale = false;
};
