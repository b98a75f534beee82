/*
 * Puts the master effect and the equaliser on one page.
 */
#pragma once

#include <memory>

#include "mainEditor_addon/page_base/CEditor.h"
#include "mainEditor_addon/page_base/band_marker.h"
#include "mainEditor_addon/page_base/spotlight.h"

class EffectParamMaster;
namespace Ui {
class MultiCommonMasterFXEQ;
}

// The effect and the equaliser through which all sound leaves the device.
class KV_API MultiCommonMasterFXEQ : public CEditor {
    Q_OBJECT

public:
    explicit MultiCommonMasterFXEQ(ViewHost* window);
    // Defined in the source file, where the form's type is complete.
    ~MultiCommonMasterFXEQ() override;

    void setMemAPI(IMemAPI* memory) override;

public slots:
    void widgetShowHide() override;

private:
    void addSpotlights();

    const std::unique_ptr<Ui::MultiCommonMasterFXEQ> m_ui;
    EffectParamMaster* m_masterEffectPanel = nullptr;
    // Must stay above m_spotlight, whose callback uses it: members are built in this order and
    // destroyed in reverse.
    BandMarker m_bandMarker;
    Spotlight m_spotlight;
};
