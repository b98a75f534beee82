#pragma once

#include <memory>

#include <QFrame>

#include "com/api.h"

class CLabelDisplay;
class CSimpleNotifier;
class ZebIMemAPI;
struct WaveTexts;
namespace Ui {
class ElementAllParam;
}

// One element's row on the page of all elements.
class KV_API ElementAllParam : public QFrame {
    Q_OBJECT

public:
    ElementAllParam(QWidget* page, int element);
    ~ElementAllParam() override;

    CLabelDisplay& waveField() const;
    WaveTexts showWave(ZebIMemAPI& memory);
    void showPan(bool on);
    void showWaveLibraryMark(bool on); // on while the library of waveforms is open for this element

signals:
    void waveChanged();

private:
    const std::unique_ptr<Ui::ElementAllParam> m_ui;

    // Copying the page takes the wave from these notifiers. It finds them because they are children of the row.
    CSimpleNotifier* const m_waveBank;
    CSimpleNotifier* const m_waveNumber;
};
