#pragma once

#include <memory>

#include "console/sync/sync_managers.h"
#include "widgets/foundation/modal_window.h"

class SetupUpper;
class SyncBar;
namespace Ui {
class syncDialog;
}

// Brings the editor and the device into step, after people have said in which direction. The framework opens it, and
// may have it start at once.
class KV_API SyncDialog : public ModalWindow {
    Q_OBJECT

public:
    explicit SyncDialog(IClientServices* services);
    ~SyncDialog() override;

public slots:
    void startSync();
    void restartSync();
    void abortSync();

protected:
    void attach() override;
    void leave() override;
    void closeEvent(QCloseEvent* event) override;

private:
    enum State { Ready, Running, Stopped, Finished, Restarting };

    void setNext(CSyncManager::SyncFeature feature);
    void setProgress(int percent);
    void setError(Bulk::Error error);
    void endSync(int percent);
    void follow(bool on);
    void setState(State state);
    void updateGUI();

    const std::unique_ptr<Ui::syncDialog> m_form;
    SyncBar* const m_bar;
    SetupUpper* m_setup = nullptr; // with the next one from attach() on
    CAutoSyncManager* m_manager = nullptr;
    State m_state = Ready;
};
