#pragma once

#include <memory>

#include "widgets/foundation/modal_window.h"

namespace Ui {
class about;
}

// Says which program this is, in which version, and who makes it.
class KV_API about : public ModalWindow {
    Q_OBJECT

public:
    explicit about(IClientServices* services);
    ~about() override;

private:
    const std::unique_ptr<Ui::about> m_form;
};
