#pragma once

#include <memory>

#include "widgets/foundation/modal_window.h"

namespace Ui {
class import;
}

// Copies voices out of other documents into the user banks.
class KV_API Import : public ModalWindow {
    Q_OBJECT

public:
    explicit Import(IClientServices* services);
    ~Import() override;

private:
    const std::unique_ptr<Ui::import> m_form;
};
