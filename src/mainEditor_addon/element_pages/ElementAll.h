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
    explicit ElementAll(ViewHost* window);
    ~ElementAll() override;

    void refresh() override;
    void setPart(int part) override;

    void showWaveLibraryMark(int element, bool on); // on while the library of waveforms is open for the element

public slots:
    void widgetShowHide() override;
    void updateMode() override { widgetShowHide(); }

private:
    void addRow(int element);
    void updateWave(int element);

    const std::unique_ptr<Ui::ElementAll> m_ui;
    std::array<ElementAllParam*, 8> m_rows{};
    CSimpleNotifier* const m_voicePan; // whether the part keeps the panorama of its voice
};
