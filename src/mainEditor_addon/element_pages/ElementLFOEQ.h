#pragma once

#include <memory>

#include "mainEditor_addon/page_base/CElementEditor.h"
#include "mainEditor_addon/page_base/band_marker.h"
#include "mainEditor_addon/page_base/spotlight.h"

namespace Ui {
class ElementLFOEQ;
}

// An element's own oscillator and equaliser, or the equaliser of a key of a drum voice.
class KV_API ElementLFOEQ : public CElementEditor {
    Q_OBJECT

public:
    explicit ElementLFOEQ(ViewHost* window);
    ~ElementLFOEQ() override;

public slots:
    void widgetShowHide() override;
    void updateVoiceType() override { widgetShowHide(); }

private:
    void addSpotlights();

    const std::unique_ptr<Ui::ElementLFOEQ> m_ui;
    BandMarker m_bandMarker;
    Spotlight m_lfoSpotlight;
    Spotlight m_eqSpotlight;
};
