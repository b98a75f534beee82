#pragma once

#include <memory>

#include "mainEditor_addon/page_base/CPartEditor.h"

namespace Ui {
class PartCommonControlSet;
}

// What the controllers of a part do to its sound, and which of its messages it receives.
class KV_API PartCommonControlSet : public CPartEditor {
    Q_OBJECT

public:
    explicit PartCommonControlSet(MainEditorIEditorExtensions* window);
    ~PartCommonControlSet() override;

private:
    const std::unique_ptr<Ui::PartCommonControlSet> m_ui;
};
