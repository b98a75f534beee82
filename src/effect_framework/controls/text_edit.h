#pragma once

#include "effect_framework/controls/linear_drag.h"
#include "effect_framework/drawing/draw_parts.h"
#include "effect_framework/panes/control.h"

// Shows a value as text. Dragging up or down changes it, while the pointer is hidden.
class KV_API JTextEdit : public JControl {
public:
    using JControl::JControl;

    void drawNow(JCanvas& canvas) override;

protected:
    const QString& text() const { return m_text; }
    virtual QString textForValue() const { return displayText(); }

    bool onMouseDown(const JEvent& event) override;
    bool onMouseMoved(const JEvent& event) override;
    void onMouseUp(const JEvent& event) override;

private:
    QString m_text;
    bool m_dragging = false;
    bool m_fine = false;
    JLinearDrag m_drag;
};

class KV_API JDrawTextEdit : public JTextEdit, public JDrawBack, public JDrawText {
public:
    using JTextEdit::JTextEdit;

protected:
    void drawEnabled(JCanvas& canvas) override;
    void drawDisabled(JCanvas& canvas) override;
};
