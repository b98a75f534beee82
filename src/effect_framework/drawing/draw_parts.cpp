#include "effect_framework/drawing/draw_parts.h"

#include <algorithm>

#include "effect_framework/drawing/bitmap.h"

namespace {

void draw(JCanvas& canvas, const JRect& rect, const JBackStyle& style)
{
    if (style.kind == JBackStyle::Color) {
        canvas.setColor(style.color);
        canvas.fillRect(rect);
    } else if (style.bitmap) {
        // The whole picture, of which the clip leaves the control's part: at any magnification it then falls on the
        // same pixels as before.
        const QSize size = style.bitmap->pixmap().deviceIndependentSize().toSize();
        canvas.drawBitmap(*style.bitmap,
                          JRect{0, 0, size.width(), size.height()}.movedTo(rect.topLeft() - style.offset), {});
    }
}

void draw(JCanvas& canvas, const JRect& rect, const JFilmStripStyle& strip, int frame)
{
    if (strip.bitmap)
        canvas.drawBitmap(*strip.bitmap, {rect.left, rect.top, rect.right, rect.top + strip.frameHeight},
                          {0, std::clamp(frame, 0, strip.frameCount - 1) * strip.frameHeight});
}

} // namespace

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
    if (m_knob)
        canvas.drawBitmap(*m_knob, rect, {});
}

void JDrawKnob::drawDisabledKnob(JCanvas& canvas, const JRect& rect) const
{
    if (m_disabledKnob)
        canvas.drawBitmap(*m_disabledKnob, rect, {});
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
    canvas.setColor(m_style.color);
    canvas.drawText(text, rect, m_style.alignment);
}

void JDrawText::drawDisabledText(JCanvas& canvas, const JRect& rect, const QString& text) const
{
    canvas.setColor(m_disabledStyle.color);
    canvas.drawText(text, rect, m_disabledStyle.alignment);
}
