#pragma once

#include <array>
#include <memory>

#include "sync_addon/kept_selection.h"
#include "widgets/foundation/modal_window.h"

namespace Ui {
class initMixing;
}

struct MixingSelection {
    int initialTemplate = 0; // position in the list
    int output = 0;
    bool common = true;
    std::array<bool, 16> parts{};
    bool nBUS = true;
};

// Gives the mixing, or some of its parts, their initial values.
class KV_API InitMixing : public ModalWindow {
    Q_OBJECT

public:
    explicit InitMixing(IClientServices* services, KeptSelection<MixingSelection> kept);
    ~InitMixing() override;

public slots:
    void accept();
    void allClicked() { chooseAll(true); }
    void clearClicked() { chooseAll(false); }
    void buttonChanged();
    void changedInitializeTemplate();

protected:
    void attach() override;
    void leave() override;

private:
    void listTemplates();
    void chooseAll(bool on);
    void chooseOnly(int part);
    void choose(const MixingSelection& selection);
    MixingSelection selection() const;

    const std::unique_ptr<Ui::initMixing> m_form;
    const KeptSelection<MixingSelection> m_kept;
    QList<unsigned> m_templates; // their numbers, in the order of the list
    MixingSelection m_chosenBefore;
    MixingSelection m_offered; // what the window showed first; only what differs from it is the user's choice
};
