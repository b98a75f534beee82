#pragma once

#include "mainEditor_addon/library_browser/LibrarySuperClass.h"

// A library whose sounds can be grouped by category or by bank, each in a list of its own.
class KV_API LibraryProgram : public LibrarySuperClass {
    Q_OBJECT

public:
    enum Grouping { ByCategory = 1, ByBank = 2 };

    void setMemAPI(ZebIMemAPI& memory) override;
    int groupMode() const override;
    void setGroupMode(int mode) override;

public slots:
    void updateListView(); // fills the list that is shown
    void doCategory();
    void doBank();
    virtual void refreshList() { updateListView(); } // reads the list again: the device may have other sounds by now
    virtual void updateOnlineState(int state);

protected:
    LibraryProgram(ViewHost& window, const QString& background, MenuRows menuRows, const LibraryListRules& ofCategories,
                   const LibraryListRules& ofBanks);

    // These two fill their list between its saveOpenFolders() and restoreOpenFolders(), and then make the sound in use
    // the current item.
    virtual void fillCategoryList() = 0;
    virtual void fillBankList() = 0;

    bool prepareMenuRow(MenuRow row, const QPoint& globalPosition) override;

    CLibraryList* const m_categoryList;
    CLibraryList* const m_bankList;

private:
    void showGrouping();
};
