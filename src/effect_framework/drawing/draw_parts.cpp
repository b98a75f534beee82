/*
 * Paints the parts of a control, namely background, knob, film strip frame and text, each from a
 * style that holds its look. The draw() overloads in the anonymous namespace do the work; the
 * class methods pick the enabled or the disabled style and pass it on. A part that is hidden or
 * has no bitmap paints nothing, so callers needn't check for that first.
 */
#include "effect_framework/drawing/draw_parts.h"

#include <algorithm>

#include "effect_framework/drawing/bitmap.h"

namespace {

void setBitmap(JBackStyle& style, const JBitmap* bitmap, const JPoint& offset)
{
    // The colour stays as it was, so useBackColor() or useDisabledBackColor() can return to it
    // later.
    style.kind = JBackStyle::Bitmap;
    style.bitmap = bitmap;
    style.offset = offset;
}

void setColor(JBackStyle& style, const JColor& color)
{
    style.kind = JBackStyle::Color;
    style.color = color;
}

// The offset is the bitmap's point that lands on the rectangle's corner. With the corner at (10,
// 10) and an offset of (40, 30), the picture starts at (-30, -20).
void draw(JCanvas& canvas, const JRect& rect, const JBackStyle& style)
{
    if (style.kind == JBackStyle::Color) {
        canvas.setColor(style.color);
        canvas.fillRect(rect);
    } else if (style.kind == JBackStyle::Bitmap && style.bitmap) {
        // Draws the whole picture; the clip leaves only the control's part. So at any magnification, the picture's
        // pixels are the same as in the panel's background.
        canvas.drawBitmap(*style.bitmap, style.bitmap->rect().movedTo(rect.topLeft() - style.offset), {});
    }
}

void draw(JCanvas& canvas, const JRect& rect, const JKnobStyle& knob)
{
    if (knob.isUsed && knob.bitmap)
        canvas.drawBitmap(*knob.bitmap, rect, knob.offset);
}

void draw(JCanvas& canvas, const JRect& rect, const JFilmStripStyle& strip, int frame)
{
    if (!strip.isUsed || !strip.bitmap)
        return;
    // The target gets the frame's height, not the control's. If frames are 20 pixels high and the
    // control 24, the strip leaves the lowest 4 rows alone.
    const int height = strip.frameHeight > 0 ? strip.frameHeight : rect.height();
    // In a strip of 5 frames, frame 7 becomes frame 4. With a height of 20, it starts 80 pixels
    // below the strip's offset.
    const int top = std::clamp(frame, 0, strip.frameCount - 1) * height;
    canvas.drawBitmap(*strip.bitmap, {rect.left, rect.top, rect.right, rect.top + height},
                      strip.offset + JPoint{0, top});
}

void draw(JCanvas& canvas, const JRect& rect, const JTextStyle& style, const QString& text)
{
    if (!style.isUsed)
        return;
    canvas.setColor(style.color);
    canvas.drawText(text, rect, style.alignment);
}

} // namespace

void JDrawBack::setBackBitmap(const JBitmap* bitmap, const JPoint& offset)
{
    setBitmap(m_style, bitmap, offset);
}

void JDrawBack::setDisabledBackBitmap(const JBitmap* bitmap, const JPoint& offset)
{
    setBitmap(m_disabledStyle, bitmap, offset);
}

void JDrawBack::setBackColor(const JColor& color)
{
    setColor(m_style, color);
}

void JDrawBack::setDisabledBackColor(const JColor& color)
{
    setColor(m_disabledStyle, color);
}

void JDrawBack::drawBack(JCanvas& canvas, const JRect& rect) const
{
    draw(canvas, rect, m_style);
}

void JDrawBack::drawDisabledBack(JCanvas& canvas, const JRect& rect) const
{
    draw(canvas, rect, m_disabledStyle);
}

void JDrawKnob::drawKnob(JCanvas& canvas, const JRect& rect) const
{
    draw(canvas, rect, m_style);
}

void JDrawKnob::drawDisabledKnob(JCanvas& canvas, const JRect& rect) const
{
    draw(canvas, rect, m_disabledStyle);
}

void JDrawAnim::drawFrame(JCanvas& canvas, const JRect& rect, int frame) const
{
    draw(canvas, rect, m_strip, frame);
}

void JDrawAnim::drawDisabledFrame(JCanvas& canvas, const JRect& rect, int frame) const
{
    draw(canvas, rect, m_disabledStrip, frame);
}

void JDrawText::drawText(JCanvas& canvas, const JRect& rect, const QString& text) const
{
    draw(canvas, rect, m_style, text);
}

void JDrawText::drawDisabledText(JCanvas& canvas, const JRect& rect, const QString& text) const
{
    draw(canvas, rect, m_disabledStyle, text);
}
