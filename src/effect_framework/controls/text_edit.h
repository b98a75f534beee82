#pragma once

#include <memory>

#include "effect_framework/controls/linear_drag.h"
#include "effect_framework/controls/text_analyzer.h"
#include "effect_framework/drawing/draw_parts.h"
#include "effect_framework/panes/control.h"

// The editor in which the user types a value. At the end of the typing, it closes the text edit, which is the modal
// pane.
class KV_API JTextEditImp {
public:
    virtual ~JTextEditImp() = default;

    virtual bool beginEdit(const QString& text, const JEvent& press) = 0; // False: typing is not possible now.
    virtual bool endEdit(bool commit) = 0;
    virtual QString editText() const = 0; // Can also be called after the end.
    virtual void drawEditor(JCanvas& canvas, const JRect& rect) = 0;

    virtual bool keyDown(const JKeyEvent&) { return false; }
    virtual bool keyUp(const JKeyEvent&) { return false; }
    virtual bool mouseDown(const JEvent&) { return false; }
    virtual bool mouseMoved(const JEvent&) { return false; }
    virtual void mouseUp(const JEvent&) {}
    virtual void idle(const JEvent&) {}
};

// Shows a value as text. Dragging up or down with a hidden pointer changes the value. If the text edit has a
// JTextEditImp, a double click lets the user type a value.
class KV_API JTextEdit : public JControl {
public:
    enum EditFlag : int { Typing = 1, Dragging = 2 };

    using JControl::JControl;

    void setEditFlags(int flags) { m_editFlags = flags; } // The ways of editing that are allowed.
    int editFlags() const { return m_editFlags; }
    bool isMouseEnabled() const override { return m_editFlags != 0 && JControl::isMouseEnabled(); }
    void drawNow(JCanvas& canvas) override;

    void setImp(std::unique_ptr<JTextEditImp> imp) { m_imp = std::move(imp); }
    // Null: numbers are typed.
    void setAnalyzer(std::unique_ptr<JTextAnalyzer> analyzer) { m_analyzer = std::move(analyzer); }
    bool isValidText(const QString& text) const { return analyzer().isValid(text); }
    float parseText(const QString& text) const { return analyzer().parse(text); }

    // Sets the function that converts the device's value into the text with which typing begins. Null: the shown text.
    void setEditTextConverter(QString (*converter)(float)) { m_editTextConverter = converter; }
    QString editTextFor(float value) const { return editTextFromDisplay(toDisplay(value)); }
    QString editTextFromDisplay(float value) const
    {
        return m_editTextConverter ? m_editTextConverter(value) : textFromDisplay(value);
    }

    bool onKeyDown(const JKeyEvent& event) override;
    bool onKeyUp(const JKeyEvent& event) override { return canType() && m_imp->keyUp(event); }

protected:
    const QString& text() const { return m_text; }
    virtual QString textForValue() const { return displayText(); }

    bool onMouseDown(const JEvent& event) override;
    bool onMouseMoved(const JEvent& event) override;
    void onMouseUp(const JEvent& event) override;
    bool onOpenModal(const JEvent& press) override;
    bool onCloseModal(bool commit) override;
    void onIdle(const JEvent& event) override;

private:
    const JTextAnalyzer& analyzer() const;
    bool canType() const { return m_imp && m_editFlags & Typing; }
    bool isTyping() const;

    int m_editFlags = Typing | Dragging;
    std::unique_ptr<JTextEditImp> m_imp;
    std::unique_ptr<JTextAnalyzer> m_analyzer;
    QString (*m_editTextConverter)(float) = nullptr;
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
