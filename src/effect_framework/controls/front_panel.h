#pragma once

#include <vector>

#include "effect_framework/effect_tables.h"
#include "effect_framework/panes/gui_editor.h"
#include "effect_framework/panes/picture.h"

// A front panel made of an effect's tables. Derive a class only for what the tables can't say.
class KV_API JOldGuiEditor : public JGuiEditor {
public:
    JOldGuiEditor(JEditorWrapper& wrapper, const EffectTables& tables) : JGuiEditor(wrapper), m_tables(tables) {}

    void setSize(int width, int height) override;

    // Makes a second panel, which covers the first one until showFirstPanel(). The effect adds panes to its views.
    void createSecondPanel(int bitmapId);
    void showFirstPanel() { show(m_first, m_second); }
    void showSecondPanel() { show(m_second, m_first); }
    // These functions also make the panel if it doesn't exist.
    void setFirstPanelBackground(int bitmapId);
    void setFirstPanelDisabledBackground(int bitmapId);
    void setSecondPanelBackground(int bitmapId);
    void setSecondPanelDisabledBackground(int bitmapId);

protected:
    void onOpen() override;
    void onClose() override;

    JView& view() const { return *m_first.view; }           // The view of the controls.
    JView& hoverView() const { return *m_first.hoverView; } // The view of values that come and go.
    JView& secondView() const { return *m_second.view; }
    JView& secondHoverView() const { return *m_second.hoverView; }
    JControl& panelControl(ControlKind kind, int tag) const; // Returns a control of the tables.
    virtual std::unique_ptr<JControl> createSpecialControl(const PanelControl&) { return nullptr; }

    struct Panel {
        JView* whole = nullptr;
        JView* view = nullptr;
        JView* hoverView = nullptr;
        JBitmapPicture* picture = nullptr; // its background
    };
    virtual Panel createPanelViews(const JRect& rect);

private:
    Panel createPanel(int bitmapId);
    Panel createPanel(int bitmapId, const JRect& rect);
    void show(const Panel& shown, const Panel& hidden);
    void setPicture(Panel& panel, int bitmapId, void (JDrawBack::*set)(const JBitmap*, const JPoint&));
    std::unique_ptr<JControl> createControl(const PanelControl& line);
    template <class Control> std::unique_ptr<Control> create(const PanelControl& line);

    const EffectTables& m_tables;
    Panel m_first;
    Panel m_second;
    std::vector<JControl*> m_panelControls; // one for each line of the table
};

// A front panel with values that appear only while their control is used.
class KV_API JOldHoverGuiEditor : public JOldGuiEditor {
public:
    using JOldGuiEditor::JOldGuiEditor;

protected:
    Panel createPanelViews(const JRect& rect) override;
};
