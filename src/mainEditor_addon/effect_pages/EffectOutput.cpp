/*
 * Wraps the output selector of an audio input: its value tells whether the output is mixed, and a
 * change goes out as a signal without a value, after which receivers ask isMixed.
 */
#include "mainEditor_addon/effect_pages/EffectOutput.h"

#include "mainEditor_addon/page_base/part_output.h"
#include "mainEditor_addon/page_base/show_if.h"

#include "ui_EffectOutput.h"

EffectOutput::EffectOutput(QWidget* parent) : CaptionedFrame(parent), m_ui(std::make_unique<Ui::EffectOutput>())
{
    m_ui->setupUi(this);
    connect(m_ui->outputSelect, &QAbstractSlider::valueChanged, this, &EffectOutput::outputChanged);
}

EffectOutput::~EffectOutput() = default;

bool EffectOutput::isMixed() const
{
    return m_ui->outputSelect->value() == PartOutput::Mix;
}

void EffectOutput::showDryLevel(bool on)
{
    showIf(on, {m_ui->dialDryLevel, m_ui->textDryLevel});
}
