#pragma once

#include <functional>

#include "console/sync/sync_managers.h"
#include "sync_addon/SyncBar.h"
#include "widgets/foundation/modal_window.h"

class CBgFrame;
class CExpress;
class QAbstractButton;

// A dialog that starts a transfer and shows how far it is. Meanwhile, the user can only stop it.
class KV_API TransferDialog : public ModalWindow {
    Q_OBJECT

public slots:
    void abortSync();

protected:
    enum State { Ready, Running, Stopped, Failed, Finished, Restarting };

    TransferDialog(IClientServices* services, SyncBar::Kind kind);

    // The forms have the same controls for a transfer, and a cover (guiGurad) over all that the user can't change
    // meanwhile.
    template <class Form> void useControls(const Form& form, const QPoint& barPlace, const std::function<void()>& start)
    {
        useControls(Controls{form.btnClose, form.btnStart, form.btnStop, form.frameEnter, form.guiGurad}, barPlace,
                    start);
    }

    bool startTransfer(); // false when the manager refuses
    // Called after a whole transfer. It may wait, and the dialog may be deleted before it returns.
    virtual void transferred() {}

    void setState(State state);
    void takeChoice(); // Removes the last transfer's error when the user changes a setting.
    virtual void updateGUI() = 0;
    void showControls(bool canStart);

    void closeEvent(QCloseEvent* event) override;

    SyncBar* const m_bar;
    CSyncManager* m_manager = nullptr; // from attach() on
    State m_state = Ready;

private:
    struct Controls {
        QAbstractButton* close = nullptr;
        QAbstractButton* start = nullptr;
        QAbstractButton* stop = nullptr;
        CExpress* enter = nullptr;
        CBgFrame* guard = nullptr;
    };

    void useControls(const Controls& controls, const QPoint& barPlace, const std::function<void()>& start);
    void follow(bool on);
    void setProgress(int percent);
    void setError(Bulk::Error error);
    void endSync(int percent);

    Controls m_controls;
};
