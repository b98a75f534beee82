#pragma once

#include <memory>

#include "mainEditor_addon/page_base/CElementEditor.h"

namespace Ui {
class ElementLFOEQ;
}

// An element's own oscillator and equaliser, or the equaliser of a key of a drum voice.
class KV_API ElementLFOEQ : public CElementEditor {
    Q_OBJECT

public:
    explicit ElementLFOEQ(MainEditorIEditorExtensions* window);
    ~ElementLFOEQ() override;

private:
    const std::unique_ptr<Ui::ElementLFOEQ> m_ui;
};
