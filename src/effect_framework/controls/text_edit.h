#pragma once

#include "effect_framework/drawing/draw_parts.h"
#include "effect_framework/panes/control.h"

// Shows a value as text. Dragging up or down with a hidden pointer changes it.
class KV_API JTextEdit : public JControl {
public:
    using JControl::JControl;

    const QString& text() const { return m_text; }
    virtual void updateText() { m_text = displayText(); }
    void drawNow(JCanvas& canvas) override;

protected:
    void setText(const QString& text) { m_text = text; }

    bool onMouseDown(const JEvent& event) override;
    bool onMouseMoved(const JEvent& event) override;
    void onMouseUp(const JEvent& event) override;

private:
    float dragValue(int pixelsUp);

    QString m_text;

    // While it is dragged.
    bool m_dragging = false;
    bool m_fine = false;
    float m_startValue = 0;
    int m_pixels = 0;
};

class KV_API JDrawTextEdit : public JTextEdit, public JDrawBack, public JDrawText {
public:
    using JTextEdit::JTextEdit;

protected:
    void drawEnabled(JCanvas& canvas) override;
    void drawDisabled(JCanvas& canvas) override;
};
