#pragma once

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

protected:
    void attach() override;
    void leave() override;
    void updateGUI() override;

private:
    bool canStart() const;
    void startSync(bool isClicked);
    QString whatStartReplaces() const;
    void restartSync();
    void followDevice();

    const std::unique_ptr<Ui::syncDialog> m_form;
    SetupUpper* m_setup = nullptr; // from attach() on
};
