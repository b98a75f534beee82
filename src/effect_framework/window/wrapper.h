#pragma once

#include <memory>

#include "effect_framework/values/effect_wrapper.h"

class AnxEditor;
class JGuiEditor;

// Owns the effect and its front panel. It sends the user's changes to the device. If the device has no such parameter,
// only the effect gets them.
class KV_API JZebWrapper : public JEditorWrapper, public JEffectWrapper {
public:
    explicit JZebWrapper(AnxEditor& owner);
    ~JZebWrapper() override;

    void setEffect(std::unique_ptr<JEffect> effect);
    void setGuiEditor(std::unique_ptr<JGuiEditor> editor);
    JGuiEditor* guiEditor() const { return m_guiEditor.get(); }

    JEffect& effect() override { return *m_effect; }
    void setParameterFromEditor(int index, float normalised) override;
    bool editorCommand(int kind, void* data) override;
    bool editorQuery(int id, void* out) override;

private:
    AnxEditor& m_owner;
    std::unique_ptr<JEffect> m_effect;
    std::unique_ptr<JGuiEditor> m_guiEditor;
};
