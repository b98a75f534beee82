#pragma once

#include <memory>

#include "widgets/foundation/modal_window.h"

namespace Ui {
class utility;
}

// The device's own settings. They are changed at once, and stored in the device when asked for.
class KV_API Utility : public ModalWindow {
    Q_OBJECT

public:
    explicit Utility(IClientServices* services);
    ~Utility() override;

public slots:
    void accept();
    void updateTune();
    void onlineChanged(int state);

protected:
    void attach() override;

private:
    const std::unique_ptr<Ui::utility> m_form;
};
