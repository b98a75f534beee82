#pragma once

#include "import_store_addon/UserBankList.h"

// Where the voice of a part can be stored. The place that the voice comes from is chosen already, also when the part
// gets another voice.
class KV_API StoreUserBankList : public UserBankList {
    Q_OBJECT

public:
    StoreUserBankList(QWidget* parent, ZebIMemAPI& memory, int part);

public slots:
    void followVoice(); // Chooses the place of the part's new voice.

private:
    const int m_part;
    std::optional<VoiceSlot> m_voice; // the place of the voice that the part plays
};
