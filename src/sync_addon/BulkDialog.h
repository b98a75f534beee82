#pragma once

#include <array>
#include <memory>

#include "console/sync/sync_managers.h"
#include "sync_addon/kept_selection.h"
#include "widgets/foundation/modal_window.h"

class CSimpleNotifier;
class SyncBar;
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

public slots:
    void startTransmit();
    void cancelTransmit();
    void allClicked() { chooseAll(true); }
    void clearClicked() { chooseAll(false); }
    void buttonChanged();
    void updateState();

protected:
    void attach() override;
    void leave() override;
    void closeEvent(QCloseEvent* event) override;

private:
    enum State { Ready, Running, Cancelled, Failed, Finished };

    void setDirection(bool transmit);
    void chooseAll(bool on);
    void choose(const BulkSelection& selection);
    BulkSelection selection() const;
    bool isDeviceInMode() const; // that of the editor
    void takeSettings();

    void setProgress(int percent);
    void setError(Bulk::Error error);
    void endSync(int percent);
    void setState(State state);

    const std::unique_ptr<Ui::bulkDialog> m_form;
    const KeptSelection<BulkSelection> m_kept;
    SyncBar* const m_bar;
    CDataSyncManager* m_manager = nullptr; // with the next ones from attach() on
    CSimpleNotifier* m_online = nullptr;
    CSimpleNotifier* m_deviceMode = nullptr;
    State m_state = Ready;
};
