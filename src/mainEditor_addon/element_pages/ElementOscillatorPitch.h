#pragma once

#include <memory>

#include "mainEditor_addon/page_base/CElementEditor.h"
#include "mainEditor_addon/page_base/spotlight.h"

namespace Ui {
class ElementOscillatorPitch;
}

// An element's oscillator and pitch, or those of a key of a drum voice.
class KV_API ElementOscillatorPitch : public CElementEditor {
    Q_OBJECT

public:
    explicit ElementOscillatorPitch(ViewHost* window);
    ~ElementOscillatorPitch() override;

    void setMemAPI(IMemAPI* memory) override;
    void refresh() override { updateWave(); }
    void setPartElement(int part, int element) override;
    QStringList pasteExclusions() const override;

    void showWaveLibraryMark(bool on); // on while the library of waveforms is open for this page

public slots:
    void widgetShowHide() override;
    void updateMode() override;
    void updateVoiceType() override;

private slots:
    void updateWave();
    void elementSwChanged(int on);

private:
    void addSpotlights();
    void showWaveLibrary();
    QString elementName() const;

    const std::unique_ptr<Ui::ElementOscillatorPitch> m_ui;
    Spotlight m_spotlight;

    // Copying the page takes the wave from these notifiers. It finds them because they are children of the page.
    CSimpleNotifier* m_waveBank = nullptr;
    CSimpleNotifier* m_waveNumber = nullptr;
    CSimpleNotifier* m_partOutput = nullptr;
    CSimpleNotifier* m_partInsertion = nullptr;
    CSimpleNotifier* m_elementOut = nullptr;
    CSimpleNotifier* m_elementSwitch = nullptr;
};
