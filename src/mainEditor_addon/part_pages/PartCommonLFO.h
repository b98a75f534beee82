#pragma once

#include <memory>

#include "mainEditor_addon/page_base/CPartEditor.h"

namespace Ui {
class PartCommonLFO;
}

// The oscillator that moves the whole voice of a part.
class KV_API PartCommonLFO : public CPartEditor {
    Q_OBJECT

public:
    explicit PartCommonLFO(MainEditorIEditorExtensions* window);
    ~PartCommonLFO() override;

private:
    const std::unique_ptr<Ui::PartCommonLFO> m_ui;
};
