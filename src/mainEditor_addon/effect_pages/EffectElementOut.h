#pragma once

#include <array>
#include <memory>

#include "mainEditor_addon/page_base/captioned_frame.h"

namespace Ui {
class EffectElementOutDrum;
class EffectElementOutNormal;
} // namespace Ui

// The controls for the way that each element of a normal voice takes through the insertion effects.
class KV_API EffectElementOutNormal : public CBgFrame {
    Q_OBJECT

public:
    explicit EffectElementOutNormal(QWidget* parent = nullptr);
    ~EffectElementOutNormal() override;

    void setElementSw(int element, bool on);

private:
    const std::unique_ptr<Ui::EffectElementOutNormal> m_ui;
    std::array<bool, 8> m_elementSwShown{};
};

// The controls for the way that the selected key of a drum voice takes through the insertion effects, and for its
// sends.
class KV_API EffectElementOutDrum : public CaptionedFrame {
    Q_OBJECT

public:
    explicit EffectElementOutDrum(QWidget* parent = nullptr);
    ~EffectElementOutDrum() override;

    void setElementSw(bool on);
    void setSendVisible(bool visible);

signals:
    void chorusSendChanged(int level);
    void reverbSendChanged(int level);

private:
    const std::unique_ptr<Ui::EffectElementOutDrum> m_ui;
    bool m_elementSwShown = false;
};
