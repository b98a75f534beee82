#include "mainEditor_addon/element_pages/ElementAll.h"

#include "mainEditor_addon/element_pages/ElementAllParam.h"

#include "ui_ElementAll.h"

namespace {

constexpr QPoint firstRow(30, 42);
constexpr int rowDistance = 62;

} // namespace

ElementAll::ElementAll(MainEditorIEditorExtensions* window)
    : CPartEditor(window), m_ui(std::make_unique<Ui::ElementAll>())
{
    keepWhenReplaced = false;
    m_ui->setupUi(this);
    for (int element = 0; element < static_cast<int>(m_rows.size()); ++element) {
        m_rows[element] = new ElementAllParam(this, element);
        m_rows[element]->move(firstRow + QPoint(0, element * rowDistance));
    }
}

ElementAll::~ElementAll() = default;

void ElementAll::showWaveLibraryMark(int element, bool on)
{
    if (element >= 0 && element < static_cast<int>(m_rows.size()))
        m_rows[element]->showWaveLibraryMark(on);
}
