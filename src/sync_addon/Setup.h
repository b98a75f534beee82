#pragma once

#include <memory>

#include "widgets/foundation/modal_window.h"

class IPrefsQuery;
class SetupUpper;
namespace Ui {
class setup;
}

// The ports to the device, and the editor's own preferences. What is set here counts from OK on.
class KV_API Setup : public ModalWindow {
    Q_OBJECT

public:
    explicit Setup(IClientServices* services);
    ~Setup() override;

protected:
    void attach() override;

private:
    void enter();
    void accept();
    void loadPreferences(IPrefsQuery& preferences);
    void savePreferences(IPrefsQuery& preferences) const;

    const std::unique_ptr<Ui::setup> m_form;
    SetupUpper* m_upper = nullptr; // from attach() on
};
