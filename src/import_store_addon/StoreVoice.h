#pragma once

#include <memory>

#include "widgets/foundation/modal_window.h"

namespace Ui {
class storeSuperClass;
}

// Stores the voice of the current part under a name in a user bank.
class KV_API StoreVoice : public ModalWindow {
    Q_OBJECT

public:
    explicit StoreVoice(IClientServices* services);
    ~StoreVoice() override;

private:
    const std::unique_ptr<Ui::storeSuperClass> m_form;
};
