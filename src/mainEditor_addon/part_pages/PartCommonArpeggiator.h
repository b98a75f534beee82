#pragma once

#include <memory>

#include "mainEditor_addon/page_base/CPartEditor.h"
#include "mainEditor_addon/page_base/external_tempo.h"

class CRadioButton;
namespace Ui {
class PartCommonArpeggiator;
}

// A part's arpeggiator, with five arpeggios (SF) to choose from while playing. One of them is shown; it can be copied
// to another place or part.
class KV_API PartCommonArpeggiator : public CPartEditor {
    Q_OBJECT

public:
    explicit PartCommonArpeggiator(ViewHost* window);
    ~PartCommonArpeggiator() override;

    void setMemAPI(IMemAPI* memory) override;
    void refresh() override { arpSfTypeChanged(); }
    QStringList copyExclusions() const override;
    QStringList pasteExclusions() const override;

    bool canCopy() override { return true; }
    bool canPaste() override;
    void copy() override;
    void paste() override;

    void showArpeggioLibraryMark(bool on); // on while the library of arpeggios is open for this page

public slots:
    void widgetShowHide() override;
    void updateMode() override;

private slots:
    void selectArpSf(int sf);
    void arpSfPressed();
    void arpSfTypeChanged();

private:
    QList<CRadioButton*> sfButtons() const;
    QList<TMemProxy*> sfValues() const; // in the order of the clipboard
    void flashSfTab();

    const std::unique_ptr<Ui::PartCommonArpeggiator> m_ui;
    const ExternalTempo m_externalTempo{this, &PartCommonArpeggiator::widgetShowHide};
    CSimpleNotifier* const m_sf;     // the number of the shown arpeggio, from 0
    CSimpleNotifier* const m_sfType; // its arpeggio type
};
