#pragma once

#include <chrono>
#include <memory>

#include "sync_addon/transfer_dialog.h"

class SetupUpper;
namespace Ui {
class syncDialog;
}

// Brings editor and device into step, in the directions that the user chooses. The framework opens the dialog, and may
// make it start at once.
class KV_API SyncDialog : public TransferDialog {
    Q_OBJECT

public:
    explicit SyncDialog(IClientServices* services);
    ~SyncDialog() override;

    // Sets how long no transfer begins by itself after the dialog was closed.
    void setReopenPause(std::chrono::milliseconds pause) { m_reopenPause = pause; }

protected:
    void attach() override;
    void leave() override;
    void updateGUI() override;

private:
    bool canStart() const;
    void startSync(const SyncRows& rows, const SyncAgreement& agreement = {});
    void askAndStart(); // after a click
    QString whatStartReplaces() const;
    void restartSync();
    void followDevice();

    const std::unique_ptr<Ui::syncDialog> m_form;
    SetupUpper* m_setup = nullptr; // from attach() on
    std::chrono::milliseconds m_reopenPause{2000};
};
