#pragma once

#include <memory>

#include "mainEditor_addon/page_base/CElementEditor.h"

namespace Ui {
class ElementAmplitudeLevelPanAEG;
}

// How loud an element is, where it stands, and its envelope; or those of a key of a drum voice.
class KV_API ElementAmplitudeLevelPanAEG : public CElementEditor {
    Q_OBJECT

public:
    explicit ElementAmplitudeLevelPanAEG(MainEditorIEditorExtensions* window);
    ~ElementAmplitudeLevelPanAEG() override;

private:
    const std::unique_ptr<Ui::ElementAmplitudeLevelPanAEG> m_ui;
};
