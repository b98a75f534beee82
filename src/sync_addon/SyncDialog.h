#pragma once

#include <memory>

#include "widgets/foundation/modal_window.h"

namespace Ui {
class syncDialog;
}

// Brings the editor and the device into step, after people have said in which direction.
class KV_API SyncDialog : public ModalWindow {
    Q_OBJECT

public:
    explicit SyncDialog(IClientServices* services);
    ~SyncDialog() override;

private:
    const std::unique_ptr<Ui::syncDialog> m_form;
};
