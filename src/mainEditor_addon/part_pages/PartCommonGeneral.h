#pragma once

#include <memory>

#include "mainEditor_addon/page_base/CPartEditor.h"
#include "mainEditor_addon/page_base/band_marker.h"
#include "mainEditor_addon/page_base/spotlight.h"

namespace Ui {
class PartCommonGeneral;
}

// The settings of a part as a whole.
class KV_API PartCommonGeneral : public CPartEditor {
    Q_OBJECT

public:
    explicit PartCommonGeneral(ViewHost* window);
    ~PartCommonGeneral() override;

    void setMemAPI(IMemAPI* memory) override;
    QStringList copyExclusions() const override;
    QStringList pasteExclusions() const override;

public slots:
    void widgetShowHide() override;
    void updateMode() override;
    void updateVoiceType() override;
    void updateMicroTuningScale();

private slots:
    void updateMicroTuningName();

private:
    int firstScale() const;
    QString scaleText(int scale) const;
    QString scaleLabels() const;
    bool scaleHasRoot() const;
    void addSpotlights();

    std::unique_ptr<Ui::PartCommonGeneral> m_ui;
    CSimpleNotifier* m_scale = nullptr;    // the micro tuning that the part uses
    CSimpleNotifier* m_userName = nullptr; // the name of a user micro tuning
    BandMarker m_bandMarker;
    Spotlight m_spotlight;
};
