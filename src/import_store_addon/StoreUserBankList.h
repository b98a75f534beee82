#pragma once

#include "import_store_addon/UserBankList.h"

// Where the voice of a part can be stored. The place that it comes from is chosen already.
class KV_API StoreUserBankList : public UserBankList {
    Q_OBJECT

public:
    StoreUserBankList(QWidget* parent, ZebIMemAPI& memory, int part);
};
