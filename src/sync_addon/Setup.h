#pragma once

#include <memory>

#include "widgets/foundation/modal_window.h"

namespace Ui {
class setup;
}

// How the editor reaches the device, and how it behaves itself.
class KV_API Setup : public ModalWindow {
    Q_OBJECT

public:
    explicit Setup(IClientServices* services);
    ~Setup() override;

private:
    const std::unique_ptr<Ui::setup> m_form;
};
