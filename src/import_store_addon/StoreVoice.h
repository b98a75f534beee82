#pragma once

#include <memory>

#include "widgets/foundation/modal_window.h"

class StoreUserBankList;
struct VoiceSlot;
namespace Ui {
class storeSuperClass;
}

// Stores the voice of the current part under a name in a user bank.
class KV_API StoreVoice : public ModalWindow {
    Q_OBJECT

public:
    explicit StoreVoice(IClientServices* services);
    ~StoreVoice() override;

public slots:
    void selectChanged();
    void accept();

protected:
    void attach() override;
    void modeChanged() override;
    bool focusNextPrevChild(bool next) override;
    void keyPressEvent(QKeyEvent* event) override;

private:
    HRESULT store(const VoiceSlot& place);

    const std::unique_ptr<Ui::storeSuperClass> m_form;
    StoreUserBankList* m_places = nullptr; // from attach() on
    int m_part = 0;
    int m_type = 0; // kind of the voice when the window opened; the places are for this kind
};
