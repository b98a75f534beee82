#pragma once

#include <array>
#include <memory>

#include "sync_addon/kept_selection.h"
#include "sync_addon/transfer_dialog.h"

class CSimpleNotifier;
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

    std::array<bool, 5> banks() const
    {
        return {normalUserBanks[0], normalUserBanks[1], normalUserBanks[2], drumUserBank, presetFavorites};
    }
};

// Sends whole banks to the device, or receives them.
class KV_API BulkDialog : public TransferDialog {
    Q_OBJECT

public:
    explicit BulkDialog(IClientServices* services, KeptSelection<BulkSelection> kept);
    ~BulkDialog() override;

public slots:
    void startTransmit();
    void allClicked() { chooseAll(true); }
    void clearClicked() { chooseAll(false); }
    void updateState() { updateGUI(); }

protected:
    void attach() override;
    void leave() override;
    void transferred() override;
    void modeChanged() override;
    void updateGUI() override;

private:
    void setDirection(bool transmit);
    void chooseAll(bool on);
    void choose(const BulkSelection& selection);
    BulkSelection selection() const;
    bool isDeviceInMode() const; // True if the device is in the editor's mode.
    SyncRows rows() const;
    bool keepOwnOrAsk();

    const std::unique_ptr<Ui::bulkDialog> m_form;
    const KeptSelection<BulkSelection> m_kept;
    CSimpleNotifier* m_online = nullptr; // set by attach(), like m_deviceMode
    CSimpleNotifier* m_deviceMode = nullptr;
};
