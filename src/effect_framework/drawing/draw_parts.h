/*
 * Gives a control its background, knob, animation and text as separate base classes, so that it
 * can inherit just the parts it needs. Each class keeps two independent styles, which public
 * setters change at run time. The derived control calls the protected draw methods and decides
 * itself whether the enabled or the disabled look applies, since nothing here knows the control's
 * state. Bitmaps are held as plain pointers and never deleted here, so they must live as long as a
 * style that is drawn refers to them.
 */
#pragma once

#include "effect_framework/drawing/bitmap.h"
#include "effect_framework/drawing/canvas.h"

// Further base classes for controls, each for one part of the drawing. Every part has a look for the enabled and one
// for the disabled control. clear...() hides a part, use...() shows it again with the same look.

struct JBackStyle {
    // Chooses which of the fields below counts. Bitmap and colour can both be set, and the one
    // that isn't chosen keeps its value.
    enum Kind { Nothing, Bitmap, Color } kind = Nothing;
    const JBitmap* bitmap = nullptr;
    JPoint offset; // in the bitmap
    JColor color;
};

class KV_API JDrawBack {
public:
    // Also makes the bitmap the current background, even after clearBack(). A null bitmap is
    // allowed and draws nothing.
    void setBackBitmap(const JBitmap* bitmap, const JPoint& offset);
    void setBackColor(const JColor& color);
    void setBackStyle(const JBackStyle& style) { m_style = style; }
    // Refers to the live style, so later setters change what the caller sees. Copy it to restore
    // the look afterwards.
    const JBackStyle& backStyle() const { return m_style; }
    // Forgets whether the bitmap or the colour was shown, though both values remain. To show the
    // background again, the caller must choose between useBackBitmap() and useBackColor().
    void clearBack() { m_style.kind = JBackStyle::Nothing; }
    void useBackBitmap() { m_style.kind = JBackStyle::Bitmap; }
    void useBackColor() { m_style.kind = JBackStyle::Color; }

    void setDisabledBackBitmap(const JBitmap* bitmap, const JPoint& offset);
    void setDisabledBackColor(const JColor& color);
    void setDisabledBackStyle(const JBackStyle& style) { m_disabledStyle = style; }
    const JBackStyle& disabledBackStyle() const { return m_disabledStyle; }
    void clearDisabledBack() { m_disabledStyle.kind = JBackStyle::Nothing; }
    void useDisabledBackBitmap() { m_disabledStyle.kind = JBackStyle::Bitmap; }
    void useDisabledBackColor() { m_disabledStyle.kind = JBackStyle::Color; }

protected:
    void drawBack(JCanvas& canvas, const JRect& rect) const;
    void drawDisabledBack(JCanvas& canvas, const JRect& rect) const;

private:
    JBackStyle m_style;
    // Doesn't fall back to the enabled style. Until it is set, a disabled control draws no
    // background.
    JBackStyle m_disabledStyle;
};

struct JKnobStyle {
    const JBitmap* bitmap = nullptr;
    JPoint offset = {}; // in the bitmap
    bool isUsed = true;
};

class KV_API JDrawKnob {
public:
    // Replaces the whole style, so the offset returns to (0, 0) and a knob hidden by clearKnob()
    // is shown again. To keep an offset, use setKnobStyle().
    void setKnobBitmap(const JBitmap* bitmap) { m_style = {bitmap}; }
    void setKnobStyle(const JKnobStyle& style) { m_style = style; }
    const JKnobStyle& knobStyle() const { return m_style; }
    void clearKnob() { m_style.isUsed = false; }
    void useKnob() { m_style.isUsed = true; }

    void setDisabledKnobBitmap(const JBitmap* bitmap) { m_disabledStyle = {bitmap}; }
    void setDisabledKnobStyle(const JKnobStyle& style) { m_disabledStyle = style; }
    const JKnobStyle& disabledKnobStyle() const { return m_disabledStyle; }
    void clearDisabledKnob() { m_disabledStyle.isUsed = false; }
    void useDisabledKnob() { m_disabledStyle.isUsed = true; }

protected:
    void drawKnob(JCanvas& canvas, const JRect& rect) const;
    void drawDisabledKnob(JCanvas& canvas, const JRect& rect) const;

private:
    JKnobStyle m_style;
    JKnobStyle m_disabledStyle;
};

// Frames of the same height, one below the other.
struct JFilmStripStyle {
    const JBitmap* bitmap = nullptr;
    // Limits the frames that can be drawn: with 16 frames, the numbers 0 to 15 are valid.
    int frameCount = 0;
    int frameHeight = 0; // 0: the height of the place where a frame is drawn
    JPoint offset = {};  // the first frame's corner in the bitmap
    bool isUsed = true;
};

class KV_API JDrawAnim {
public:
    // Takes over isUsed from the given strip, so this can show or hide the animation as well.
    void setFilmStrip(const JFilmStripStyle& strip) { m_strip = strip; }
    const JFilmStripStyle& filmStripStyle() const { return m_strip; }
    int frameCount() const { return m_strip.frameCount; }
    void clearFilmStrip() { m_strip.isUsed = false; }
    void useFilmStrip() { m_strip.isUsed = true; }

    void setDisabledFilmStrip(const JFilmStripStyle& strip) { m_disabledStrip = strip; }
    const JFilmStripStyle& disabledFilmStripStyle() const { return m_disabledStrip; }
    // Belongs to the disabled strip alone, which may have another number of frames than the
    // enabled one.
    int disabledFrameCount() const { return m_disabledStrip.frameCount; }
    void clearDisabledFilmStrip() { m_disabledStrip.isUsed = false; }
    void useDisabledFilmStrip() { m_disabledStrip.isUsed = true; }

protected:
    // A number outside the strip draws the first or the last frame.
    void drawFrame(JCanvas& canvas, const JRect& rect, int frame) const;
    void drawDisabledFrame(JCanvas& canvas, const JRect& rect, int frame) const;

private:
    JFilmStripStyle m_strip;
    JFilmStripStyle m_disabledStrip;
};

struct JTextStyle {
    JColor color;
    int alignment = 0; // JTextAlignment
    bool isUsed = true;
};

class KV_API JDrawText {
public:
    // Sets isUsed back to true, so text hidden by clearText() appears again. setTextDescriptor()
    // takes over the flag it is given instead.
    void setTextStyle(const JColor& color, int alignment) { m_style = {color, alignment}; }
    void setTextDescriptor(const JTextStyle& style) { m_style = style; }
    const JTextStyle& textDescriptor() const { return m_style; }
    void clearText() { m_style.isUsed = false; }
    void useText() { m_style.isUsed = true; }

    void setDisabledTextStyle(const JColor& color, int alignment) { m_disabledStyle = {color, alignment}; }
    void setDisabledTextDescriptor(const JTextStyle& style) { m_disabledStyle = style; }
    const JTextStyle& disabledTextDescriptor() const { return m_disabledStyle; }
    void clearDisabledText() { m_disabledStyle.isUsed = false; }
    void useDisabledText() { m_disabledStyle.isUsed = true; }

protected:
    // The text comes with each call and isn't kept here; the style holds just colour and
    // alignment.
    void drawText(JCanvas& canvas, const JRect& rect, const QString& text) const;
    void drawDisabledText(JCanvas& canvas, const JRect& rect, const QString& text) const;

private:
    JTextStyle m_style;
    JTextStyle m_disabledStyle;
};
