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

    // The control that a line of the table stands for; null when there is none.
    JControl* panelControl(ControlKind kind, int tag) const;

    virtual std::unique_ptr<JView> createPanelView(const JRect& rect);
    virtual JView& controlView() { return *m_panel; } // that the controls stand in
    virtual JView& readOutView() { return *m_panel; } // the same for values that appear over the controls
    virtual std::unique_ptr<JControl> createSpecialControl(const PanelControl&) { return nullptr; }

    JView& panel() const { return *m_panel; }

private:
    std::unique_ptr<JControl> createControl(const PanelControl& description);

    const EffectTables& m_tables;
    JView* m_panel = nullptr;
    std::vector<JControl*> m_panelControls; // one for each line
};

// One with values that appear only while their control is used.
class KV_API JOldHoverGuiEditor : public JOldGuiEditor {
public:
    using JOldGuiEditor::JOldGuiEditor;

protected:
    void onOpen() override;

    std::unique_ptr<JView> createPanelView(const JRect& rect) override;
    JView& controlView() override;
    JView& readOutView() override { return *m_readOuts; }

private:
    JView* m_readOuts = nullptr;
};
