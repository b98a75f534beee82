#pragma once

#include <QPainter>
#include <QPixmap>
#include <QString>

#include "com/api.h"
#include "effect_framework/drawing/geometry.h"

class JBitmap;

// How a text stands in its rectangle. Flags.
enum JTextAlignment : int {
    AlignTextLeft = 1,
    CentreTextHorizontally = 2,
    AlignTextRight = 4,
    AlignTextTop = 8,
    CentreTextVertically = 16,
    AlignTextBottom = 32,
    CentreText = CentreTextHorizontally | CentreTextVertically,
};

// The image of a part of the panel, and the painter on it. It has the pixels of the screen that it is for. The offset
// is added to every coordinate, so that each pane draws in the space of its parent.
class KV_API JCanvas {
public:
    JCanvas(const JRect& rect, qreal pixelRatio); // what is drawn at the rectangle's corner comes to the image's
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
    void lineTo(const JPoint& place); // from there, or from the end of the last line; leaves out the place itself
    void drawText(const QString& text, const JRect& rect, int alignment);
    void drawBitmap(const JBitmap& bitmap, const JRect& rect, const JPoint& source);
    void copyCanvas(const JCanvas& canvas, const JRect& rect, const JPoint& source); // in that canvas's coordinates

private:
    friend class JCanvasStateSt;

    QPixmap m_image;
    QPainter m_painter; // ends before the image goes
    JPoint m_offset;
    JPoint m_pen; // in the image
};

// Gives the canvas a plain painter while a pane draws, and then the former one and the former offset.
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
