#include "mainEditor_addon/part_pages/PartCommonArpeggiator.h"

#include "ui_PartCommonArpeggiator.h"

PartCommonArpeggiator::PartCommonArpeggiator(MainEditorIEditorExtensions* window)
    : CPartEditor(window), m_ui(std::make_unique<Ui::PartCommonArpeggiator>())
{
    keepWhenReplaced = false;
    m_ui->setupUi(this);
    m_ui->openArpLibrary->hide();
}

PartCommonArpeggiator::~PartCommonArpeggiator() = default;

void PartCommonArpeggiator::showArpeggioLibraryMark(bool on)
{
    m_ui->openArpLibrary->setVisible(on);
}
