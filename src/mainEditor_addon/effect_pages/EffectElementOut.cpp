/*
 * Passes the switch state of an element or drum key on to its three route buttons, A, B and Thru.
 * Each panel remembers the state it last passed on, so that a repeated one costs nothing. The drum
 * panel also relays its two send dials as signals.
 */
#include "mainEditor_addon/effect_pages/EffectElementOut.h"

#include "mainEditor_addon/page_base/element_route.h"
#include "mainEditor_addon/page_base/show_if.h"

#include "ui_EffectElementOutDrum.h"
#include "ui_EffectElementOutNormal.h"

EffectElementOutNormal::EffectElementOutNormal(QWidget* parent)
    : CBgFrame(parent), m_ui(std::make_unique<Ui::EffectElementOutNormal>())
{
    m_ui->setupUi(this);
}

EffectElementOutNormal::~EffectElementOutNormal() = default;

void EffectElementOutNormal::setElementSw(int element, bool on)
{
    // The exchange stores the new state and yields the old one. The stored states start as false,
    // so a first call with false changes nothing.
    if (std::exchange(m_elementSwShown[element], on) == on)
        return;
    const auto button = [&](const char* route) {
        // The names in the form count from 1: element 0 finds btnElementOut1A, btnElementOut1B and
        // btnElementOut1Thru. Renaming a button there would break this only at run time.
        return findChild<CRadioButton*>(QStringLiteral("btnElementOut%1%2").arg(element + 1).arg(route));
    };
    ElementRoute::Buttons{button("A"), button("B"), button("Thru")}.light(on);
}

EffectElementOutDrum::EffectElementOutDrum(QWidget* parent)
    : CaptionedFrame(parent), m_ui(std::make_unique<Ui::EffectElementOutDrum>())
{
    m_ui->setupUi(this);
    connect(m_ui->dialChorusSend, &CDial::memoryAPIValueChange, this, &EffectElementOutDrum::chorusSendChanged);
    connect(m_ui->dialReverbSend, &CDial::memoryAPIValueChange, this, &EffectElementOutDrum::reverbSendChanged);
}

EffectElementOutDrum::~EffectElementOutDrum() = default;

void EffectElementOutDrum::setElementSw(bool on)
{
    if (std::exchange(m_elementSwShown, on) == on)
        return;
    ElementRoute::Buttons{m_ui->btnElementOutA, m_ui->btnElementOutB, m_ui->btnElementOutThru}.light(on);
}

void EffectElementOutDrum::setSendVisible(bool visible)
{
    showIf(visible, {m_ui->dialChorusSend, m_ui->textChorusSend, m_ui->dialReverbSend, m_ui->textReverbSend});
}
