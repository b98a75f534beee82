#pragma once

#include <vector>

#include "effect_framework/effect_tables.h"
#include "effect_framework/panes/gui_editor.h"

// A front panel made of an effect's tables. An effect derives from it only for what they cannot say.
class KV_API JOldGuiEditor : public JGuiEditor {
public:
    JOldGuiEditor(JEditorWrapper& wrapper, const EffectTables& tables) : JGuiEditor(wrapper), m_tables(tables) {}

protected:
    void onOpen() override;
    void onClose() override;

    JView& view() const { return *m_view; }                  // of the controls
    JControl& panelControl(ControlKind kind, int tag) const; // which the tables have
    virtual std::unique_ptr<JControl> createSpecialControl(const PanelControl&) { return nullptr; }

    virtual JView& createPanelView();              // and returns the one in which the controls stand
    virtual JView& hoverView() { return *m_view; } // the one for values that come and go

private:
    std::unique_ptr<JControl> createControl(const PanelControl& line);
    template <class Control> std::unique_ptr<Control> create(const PanelControl& line);

    const EffectTables& m_tables;
    JView* m_view = nullptr;
    std::vector<JControl*> m_panelControls; // one for each line of the table
};

// A front panel with values that appear only while their control is used.
class KV_API JOldHoverGuiEditor : public JOldGuiEditor {
public:
    using JOldGuiEditor::JOldGuiEditor;

protected:
    JView& createPanelView() override;
    JView& hoverView() override { return *m_hoverView; }

private:
    JView* m_hoverView = nullptr;
};
