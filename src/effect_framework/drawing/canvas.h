#pragma once

#include <QPainter>
#include <QPixmap>
#include <QString>

#include "com/api.h"
#include "effect_framework/drawing/geometry.h"

class JBitmap;

// Flags for the place of a text in its rectangle.
enum JTextAlignment : int {
    AlignTextLeft = 1,
    CentreTextHorizontally = 2,
    AlignTextRight = 4,
    AlignTextTop = 8,
    CentreTextVertically = 16,
    AlignTextBottom = 32,
    CentreText = CentreTextHorizontally | CentreTextVertically,
};

// An image of a part of the panel, with its painter. It has the resolution of the screen. The offset is added to every
// coordinate, so that each pane can draw in the space of its parent.
class KV_API JCanvas {
public:
    JCanvas(const JRect& rect, qreal pixelRatio); // The corner of the rectangle becomes the corner of the image.
    JCanvas(const JCanvas&) = delete;
    JCanvas& operator=(const JCanvas&) = delete;

    const QPixmap& image() const { return m_image; }
    qreal pixelRatio() const { return m_image.devicePixelRatio(); }
    void setOffset(const JPoint& offset) { m_offset = offset; }
    const JPoint& offset() const { return m_offset; }

    void setClipRect(const JRect& rect);
    void clearClipRect();
    void setColor(const JColor& color);
    void fillRect(const JRect& rect);
    void moveTo(const JPoint& place) { m_pen = place + m_offset; }
    // Draws a line from the place of moveTo() or the last lineTo(). The last pixel is left out.
    void lineTo(const JPoint& place);
    void drawText(const QString& text, const JRect& rect, int alignment);
    void drawBitmap(const JBitmap& bitmap, const JRect& rect, const JPoint& source);
    // source: in the coordinates of "canvas".
    void copyCanvas(const JCanvas& canvas, const JRect& rect, const JPoint& source);

private:
    friend class JCanvasStateSt;

    QPixmap m_image;
    QPainter m_painter; // deleted before the image
    JPoint m_offset;
    JPoint m_pen; // the place where the next line begins, in the image
};

// Gives the painter the usual font and colour while a pane draws. The destructor restores the former state and offset.
class KV_API JCanvasStateSt {
public:
    explicit JCanvasStateSt(JCanvas& canvas);
    ~JCanvasStateSt();
    JCanvasStateSt(const JCanvasStateSt&) = delete;
    JCanvasStateSt& operator=(const JCanvasStateSt&) = delete;

private:
    JCanvas& m_canvas;
    JPoint m_offset;
};
