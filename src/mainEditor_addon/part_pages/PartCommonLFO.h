#pragma once

#include <memory>

#include "mainEditor_addon/page_base/CPartEditor.h"
#include "mainEditor_addon/page_base/spotlight.h"

namespace Ui {
class PartCommonLFO;
}

// The oscillator that moves the whole voice of a part. Drum voices have none.
class KV_API PartCommonLFO : public CPartEditor {
    Q_OBJECT

public:
    explicit PartCommonLFO(ViewHost* window);
    ~PartCommonLFO() override;

    void setPart(int part) override;

public slots:
    void widgetShowHide() override;
    void updateVoiceType() override { updateInsertionParam(); }

private slots:
    void updateInsertionParam();

private:
    void connectGraph();
    void showSpeed();
    void addTemplates();
    void addSpotlights();

    const std::unique_ptr<Ui::PartCommonLFO> m_ui;
    Spotlight m_spotlight;
};
