#pragma once

#include "effect_framework/drawing/bitmap.h"
#include "effect_framework/drawing/canvas.h"

// What controls are painted of: second bases, each with one look for the enabled control and one for the disabled.

struct JBackStyle {
    enum Kind { Nothing, Bitmap, Color } kind = Nothing;
    const JBitmap* bitmap = nullptr;
    JPoint offset; // in the bitmap
    JColor color;
};

class KV_API JDrawBack {
public:
    void setBackBitmap(const JBitmap* bitmap, const JPoint& offset)
    {
        m_style = {JBackStyle::Bitmap, bitmap, offset, {}};
    }
    void setDisabledBackBitmap(const JBitmap* bitmap, const JPoint& offset)
    {
        m_disabledStyle = {JBackStyle::Bitmap, bitmap, offset, {}};
    }
    void setBackColor(const JColor& color) { m_style = {JBackStyle::Color, nullptr, {}, color}; }
    void setDisabledBackColor(const JColor& color) { m_disabledStyle = {JBackStyle::Color, nullptr, {}, color}; }

protected:
    void drawBack(JCanvas& canvas, const JRect& rect) const;
    void drawDisabledBack(JCanvas& canvas, const JRect& rect) const;

private:
    JBackStyle m_style;
    JBackStyle m_disabledStyle;
};

class KV_API JDrawKnob {
public:
    void setKnobBitmap(const JBitmap* bitmap) { m_knob = bitmap; }
    void setDisabledKnobBitmap(const JBitmap* bitmap) { m_disabledKnob = bitmap; }

protected:
    void drawKnob(JCanvas& canvas, const JRect& rect) const;
    void drawDisabledKnob(JCanvas& canvas, const JRect& rect) const;

private:
    const JBitmap* m_knob = nullptr;
    const JBitmap* m_disabledKnob = nullptr;
};

// Frames of one height, one below the other.
struct JFilmStripStyle {
    const JBitmap* bitmap = nullptr;
    int frameCount = 0;
    int frameHeight = 0;
};

class KV_API JDrawAnim {
public:
    void setFilmStrip(const JFilmStripStyle& strip) { m_strip = strip; }
    void setDisabledFilmStrip(const JFilmStripStyle& strip) { m_disabledStrip = strip; }
    int frameCount() const { return m_strip.frameCount; }
    int disabledFrameCount() const { return m_disabledStrip.frameCount; }

protected:
    // Outside the strip, the first or the last frame.
    void drawFrame(JCanvas& canvas, const JRect& rect, int frame) const;
    void drawDisabledFrame(JCanvas& canvas, const JRect& rect, int frame) const;

private:
    JFilmStripStyle m_strip;
    JFilmStripStyle m_disabledStrip;
};

class KV_API JDrawText {
public:
    void setTextStyle(const JColor& color, int alignment) { m_style = {color, alignment}; }
    void setDisabledTextStyle(const JColor& color, int alignment) { m_disabledStyle = {color, alignment}; }

protected:
    void drawText(JCanvas& canvas, const JRect& rect, const QString& text) const;
    void drawDisabledText(JCanvas& canvas, const JRect& rect, const QString& text) const;

private:
    struct JTextStyle {
        JColor color;
        int alignment = 0; // JTextAlignment
    };

    JTextStyle m_style;
    JTextStyle m_disabledStyle;
};
