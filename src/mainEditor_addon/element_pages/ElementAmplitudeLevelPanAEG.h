#pragma once

#include <memory>

#include "mainEditor_addon/page_base/CElementEditor.h"
#include "mainEditor_addon/page_base/spotlight.h"

namespace Ui {
class ElementAmplitudeLevelPanAEG;
}

// The level, the panorama and the envelope of an element, or of a key of a drum voice.
class KV_API ElementAmplitudeLevelPanAEG : public CElementEditor {
    Q_OBJECT

public:
    explicit ElementAmplitudeLevelPanAEG(ViewHost* window);
    ~ElementAmplitudeLevelPanAEG() override;

    void setMemAPI(IMemAPI* memory) override;

public slots:
    void widgetShowHide() override;
    void updateMode() override { widgetShowHide(); }
    void updateVoiceType() override { widgetShowHide(); }

private:
    void addSpotlights();
    void lightPoint(int point);

    const std::unique_ptr<Ui::ElementAmplitudeLevelPanAEG> m_ui;
    Spotlight m_spotlight;
    // Whether the part keeps the panorama of its voice. Matters in multi mode only.
    CSimpleNotifier* m_partUsesPan = nullptr;
};
