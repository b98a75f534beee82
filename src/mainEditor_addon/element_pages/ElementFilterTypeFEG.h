#pragma once

#include <memory>

#include "mainEditor_addon/page_base/CElementEditor.h"

namespace Ui {
class ElementFilterTypeFEG;
}

// An element's filter and its envelope, or the filter of a key of a drum voice.
class KV_API ElementFilterTypeFEG : public CElementEditor {
    Q_OBJECT

public:
    explicit ElementFilterTypeFEG(MainEditorIEditorExtensions* window);
    ~ElementFilterTypeFEG() override;

private:
    const std::unique_ptr<Ui::ElementFilterTypeFEG> m_ui;
};
