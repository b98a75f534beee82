#pragma once

#include <memory>

#include "mainEditor_addon/page_base/CPartEditor.h"

namespace Ui {
class PartCommonArpeggiator;
}

// A part's arpeggiator, with the five arpeggios that people choose from while they play.
class KV_API PartCommonArpeggiator : public CPartEditor {
    Q_OBJECT

public:
    explicit PartCommonArpeggiator(MainEditorIEditorExtensions* window);
    ~PartCommonArpeggiator() override;

    void showArpeggioLibraryMark(bool on); // while that library stands open for this page

private:
    const std::unique_ptr<Ui::PartCommonArpeggiator> m_ui;
};
