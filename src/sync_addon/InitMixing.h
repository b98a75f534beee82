#pragma once

#include <array>
#include <memory>

#include "sync_addon/kept_selection.h"
#include "widgets/foundation/modal_window.h"

namespace Ui {
class initMixing;
}

struct MixingSelection {
    int initialTemplate = 0; // as they stand in the list
    int output = 0;
    bool common = true;
    std::array<bool, 16> parts{};
    bool nBUS = true;
};

// Gives the mixing, or some of its parts, the values that it began with.
class KV_API InitMixing : public ModalWindow {
    Q_OBJECT

public:
    explicit InitMixing(IClientServices* services, KeptSelection<MixingSelection> kept);
    ~InitMixing() override;

private:
    const std::unique_ptr<Ui::initMixing> m_form;
    const KeptSelection<MixingSelection> m_kept;
};
