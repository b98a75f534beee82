#pragma once

#include <memory>

#include "sync_addon/transfer_dialog.h"

class SetupUpper;
namespace Ui {
class syncDialog;
}

// Brings the editor and the device into step, after people have said in which direction. The framework opens it, and
// may have it start at once.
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
