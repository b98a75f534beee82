#pragma once

#include <memory>

#include "mainEditor_addon/page_base/captioned_frame.h"

namespace Ui {
class EffectOutput;
}

// Where the sound of an audio input goes.
class KV_API EffectOutput : public CaptionedFrame {
    Q_OBJECT

public:
    explicit EffectOutput(QWidget* parent = nullptr);
    ~EffectOutput() override;

    bool isMixed() const; // only then the sound has a dry level, and sends to the chorus and the reverb
    void showDryLevel(bool on);

signals:
    void outputChanged();

private:
    const std::unique_ptr<Ui::EffectOutput> m_ui;
};
