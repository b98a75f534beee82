#pragma once

#include <memory>

#include "mainEditor_addon/page_base/CEditor.h"

namespace Ui {
class MultiCommonMicroTuning;
}

// The device's own tunings: how far each key of the octave is from its usual pitch.
class KV_API MultiCommonMicroTuning : public CEditor {
    Q_OBJECT

public:
    explicit MultiCommonMicroTuning(ViewHost* window);
    ~MultiCommonMicroTuning() override;

    void setMemAPI(IMemAPI* memory) override;

public slots:
    void setMicroTuningNumber(int number);
    void initializeMicroTuning();

private:
    const std::unique_ptr<Ui::MultiCommonMicroTuning> m_ui;
};
