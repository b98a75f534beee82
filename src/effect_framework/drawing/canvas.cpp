/*
 * Draws into an image that covers one rectangle of the panel. Callers use panel or pane
 * coordinates, and m_offset moves them into the image. The painter works in logical pixels, while
 * the sources of pictures are given in real ones, which partOf() works out. JCanvasStateSt frames
 * the drawing of a pane.
 */
#include "effect_framework/drawing/canvas.h"

#include "effect_framework/drawing/bitmap.h"

namespace {

QPixmap imageOf(const JRect& rect, qreal pixelRatio)
{
    QPixmap image((QSizeF(rect.width(), rect.height()) * pixelRatio).toSize());
    // The ratio must be set before a painter opens the image, so that the painter scales logical
    // coordinates.
    image.setDevicePixelRatio(pixelRatio);
    image.fill(Qt::black);
    return image;
}

QRect fromRect(const JRect& rect)
{
    return {rect.left, rect.top, rect.width(), rect.height()};
}

// The part of a picture for a rectangle of the canvas, in the picture's own pixels, which can be finer.
QRectF partOf(const QPixmap& pixmap, const JRect& rect, const JPoint& source)
{
    const qreal ratio = pixmap.devicePixelRatio();
    return {source.x * ratio, source.y * ratio, rect.width() * ratio, rect.height() * ratio};
}

} // namespace

// The offset is the negative corner: for a rectangle at (100, 50), the point (110, 60) lands at
// (10, 10).
JCanvas::JCanvas(const JRect& rect, qreal pixelRatio)
    : m_image(imageOf(rect, pixelRatio)), m_painter(&m_image), m_offset(JPoint() - rect.topLeft())
{
}

void JCanvas::setClipRect(const JRect& rect)
{
    m_painter.setClipRect(fromRect(rect.movedBy(m_offset)));
}

void JCanvas::clearClipRect()
{
    m_painter.setClipping(false);
}

void JCanvas::setColor(const JColor& color)
{
    // The flat cap leaves out a line's last pixel.
    m_painter.setPen(QPen(QColor(color.red, color.green, color.blue), 1, Qt::SolidLine, Qt::FlatCap));
}

void JCanvas::fillRect(const JRect& rect)
{
    // Areas take the pen's colour, so setColor() serves for both lines and areas.
    m_painter.fillRect(fromRect(rect.movedBy(m_offset)), m_painter.pen().color());
}

void JCanvas::lineTo(const JPoint& place)
{
    // m_pen already contains the offset, so a later setOffset() doesn't move the start of the
    // line.
    const JPoint start = m_pen;
    moveTo(place);
    m_painter.drawLine(start.x, start.y, m_pen.x, m_pen.y);
}

void JCanvas::drawText(const QString& text, const JRect& rect, int alignment)
{
    Qt::Alignment flags;
    flags.setFlag(Qt::AlignLeft, alignment & AlignTextLeft);
    flags.setFlag(Qt::AlignRight, alignment & AlignTextRight);
    flags.setFlag(Qt::AlignHCenter, alignment & CentreTextHorizontally);
    flags.setFlag(Qt::AlignTop, alignment & AlignTextTop);
    flags.setFlag(Qt::AlignBottom, alignment & AlignTextBottom);
    flags.setFlag(Qt::AlignVCenter, alignment & CentreTextVertically);
    m_painter.drawText(fromRect(rect.movedBy(m_offset)), static_cast<int>(flags), text);
}

void JCanvas::drawBitmap(const JBitmap& bitmap, const JRect& rect, const JPoint& source)
{
    m_painter.drawPixmap(QRectF(fromRect(rect.movedBy(m_offset))), bitmap.pixmap(),
                         partOf(bitmap.pixmap(), rect, source));
}

void JCanvas::copyCanvas(const JCanvas& canvas, const JRect& rect, const JPoint& source)
{
    // The other canvas has its own offset, which leads from its coordinates to its image.
    m_painter.drawPixmap(QRectF(fromRect(rect.movedBy(m_offset))), canvas.m_image,
                         partOf(canvas.m_image, rect, source + canvas.m_offset));
}

JCanvasStateSt::JCanvasStateSt(JCanvas& canvas) : m_canvas(canvas), m_offset(canvas.m_offset)
{
    QPainter& painter = canvas.m_painter;
    painter.save();
    painter.setRenderHints(QPainter::TextAntialiasing | QPainter::SmoothPixmapTransform);
    QFont font(QStringLiteral("CORDA KV font 7 Mono"));
    font.setPixelSize(7);
    painter.setFont(font);
    canvas.setColor({});
}

JCanvasStateSt::~JCanvasStateSt()
{
    // This also undoes a clip rectangle set in between, as in JTextEdit::drawNow(). The place of
    // moveTo() isn't restored.
    m_canvas.m_painter.restore();
    m_canvas.m_offset = m_offset;
}
