#include "mainEditor_addon/element_pages/ElementAll.h"

#include "mainEditor_addon/element_pages/ElementAllParam.h"
#include "mainEditor_addon/foundation/view_host.h"
#include "mainEditor_addon/page_base/watched_value.h"
#include "mainEditor_addon/page_base/wave_texts.h"
#include "widgets/value_fields/CLabelDisplay.h"

#include "ui_ElementAll.h"

namespace {

constexpr QPoint firstRow(30, 42);
constexpr int rowDistance = 62;

} // namespace

ElementAll::ElementAll(ViewHost* window)
    : CPartEditor(window), m_ui(std::make_unique<Ui::ElementAll>()),
      m_voicePan(watchValueOf(this, "FEkMultiPartParam8/kVoicePanOnOff", &ElementAll::widgetShowHide))
{
    keepWhenReplaced = false;
    m_ui->setupUi(this);
    for (int element = 0; element < static_cast<int>(m_rows.size()); ++element)
        addRow(element);
}

ElementAll::~ElementAll() = default;

void ElementAll::addRow(int element)
{
    auto* row = new ElementAllParam(this, element);
    row->move(firstRow + QPoint(0, element * rowDistance));
    connect(row, &ElementAllParam::waveChanged, this, [this, element] { updateWave(element); });
    connect(&row->waveField(), &CLabelDisplay::clicked, this,
            [this, element] { openLibrary(LibraryKind::Wave, element); });
    m_rows[element] = row;
}

void ElementAll::setPart(int newPart)
{
    const CEditorUpdateLock lock(*this);
    CPartEditor::setPart(newPart);
    refresh();
}

void ElementAll::refresh()
{
    for (int element = 0; element < static_cast<int>(m_rows.size()); ++element)
        updateWave(element);
}

void ElementAll::updateWave(int element)
{
    if (!memAPI)
        return;
    const WaveTexts wave = m_rows[element]->showWave(*memAPI);
    setInfoText(m_rows[element]->waveField(),
                wave.information(QStringLiteral("Part%1 - Element%2").arg(part + 1).arg(element + 1)));
}

// A part of a multi can do without the panorama of its voice.
void ElementAll::widgetShowHide()
{
    const bool pan = voiceMode() || m_voicePan->getValue() != 0;
    const CEditorUpdateLock lock(*this);
    for (ElementAllParam* row : m_rows)
        row->showPan(pan);
}

void ElementAll::showWaveLibraryMark(int element, bool on)
{
    if (element >= 0 && element < static_cast<int>(m_rows.size()))
        m_rows[element]->showWaveLibraryMark(on);
}
