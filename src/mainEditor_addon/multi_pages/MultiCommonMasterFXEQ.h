#pragma once

#include <memory>

#include "mainEditor_addon/page_base/CEditor.h"

class EffectParamMaster;
namespace Ui {
class MultiCommonMasterFXEQ;
}

// The effect and the equaliser through which all sound leaves the device.
class KV_API MultiCommonMasterFXEQ : public CEditor {
    Q_OBJECT

public:
    explicit MultiCommonMasterFXEQ(MainEditorIEditorExtensions* window);
    ~MultiCommonMasterFXEQ() override;

    void setMemAPI(IMemAPI* memory) override;

private:
    const std::unique_ptr<Ui::MultiCommonMasterFXEQ> m_ui;
    EffectParamMaster* m_masterEffectPanel = nullptr;
};
