#pragma once

#include <array>
#include <memory>

#include "sync_addon/kept_selection.h"
#include "widgets/foundation/modal_window.h"

namespace Ui {
class bulkDialog;
}

struct BulkSelection {
    bool receive = false;
    bool currentMix = true;
    bool master = false;
    std::array<bool, 3> normalUserBanks{};
    bool drumUserBank = false;
    bool presetFavorites = false;
};

// Sends whole banks to the device, or receives them.
class KV_API BulkDialog : public ModalWindow {
    Q_OBJECT

public:
    explicit BulkDialog(IClientServices* services, KeptSelection<BulkSelection> kept);
    ~BulkDialog() override;

private:
    const std::unique_ptr<Ui::bulkDialog> m_form;
    const KeptSelection<BulkSelection> m_kept;
};
