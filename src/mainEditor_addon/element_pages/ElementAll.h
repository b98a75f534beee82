#pragma once

#include <array>
#include <memory>

#include "mainEditor_addon/page_base/CPartEditor.h"

class ElementAllParam;
namespace Ui {
class ElementAll;
}

// The elements of a part's voice side by side, each with what matters most.
class KV_API ElementAll : public CPartEditor {
    Q_OBJECT

public:
    explicit ElementAll(MainEditorIEditorExtensions* window);
    ~ElementAll() override;

    void showWaveLibraryMark(int element, bool on); // while that library stands open for the element

private:
    const std::unique_ptr<Ui::ElementAll> m_ui;
    std::array<ElementAllParam*, 8> m_rows{};
};
