#pragma once

#include <array>
#include <memory>

#include "sync_addon/kept_selection.h"
#include "widgets/foundation/modal_window.h"

namespace Ui {
class initPart;
}

struct PartSelection {
    bool common = true;
    bool wave = true;
    std::array<bool, 8> elements{};
    std::array<bool, 73> drumKeys{};
};

// Gives the voice of the current part, or some of its elements or drum keys, the values that it began with.
class KV_API InitPart : public ModalWindow {
    Q_OBJECT

public:
    explicit InitPart(IClientServices* services, KeptSelection<PartSelection> kept);
    ~InitPart() override;

private:
    const std::unique_ptr<Ui::initPart> m_form;
    const KeptSelection<PartSelection> m_kept;
};
