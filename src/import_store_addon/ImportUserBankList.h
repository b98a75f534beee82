#pragma once

#include "import_store_addon/UserBankList.h"

class Import;
class QMimeData;
struct ImportBlock;

// Where imported voices go to. They can be dropped here, one or several on a place, and a bank on a bank.
class KV_API ImportUserBankList : public UserBankList {
    Q_OBJECT

public:
    ImportUserBankList(Import& window, ZebIMemAPI& memory);

private:
    void takeDrops();
    std::optional<ImportBlock> acceptedBlock(int target, const QMimeData& data, bool isFolder) const;

    Import& m_window;
};
