#pragma once

#include <memory>

#include "mainEditor_addon/page_base/CElementEditor.h"
#include "mainEditor_addon/page_base/spotlight.h"

namespace Ui {
class ElementFilterTypeFEG;
}

// An element's filter and its envelope, or the filter of a key of a drum voice.
class KV_API ElementFilterTypeFEG : public CElementEditor {
    Q_OBJECT

public:
    explicit ElementFilterTypeFEG(ViewHost* window);
    ~ElementFilterTypeFEG() override;

public slots:
    void widgetShowHide() override;
    void updateVoiceType() override { widgetShowHide(); }

private:
    void addSpotlights();

    const std::unique_ptr<Ui::ElementFilterTypeFEG> m_ui;
    Spotlight m_filterSpotlight;
    Spotlight m_envelopeSpotlight;
};
