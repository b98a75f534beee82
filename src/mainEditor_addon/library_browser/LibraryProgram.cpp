#include "mainEditor_addon/library_browser/LibraryProgram.h"

#include "mainEditor_addon/foundation/window_values.h"
#include "memapi/editor_interface.h"
#include "memapi/notifiers.h"

#include "ui_LibrarySuperClass.h"

LibraryProgram::LibraryProgram(ViewHost& window, const QString& background, MenuRows menuRows,
                               const LibraryListRules& ofCategories, const LibraryListRules& ofBanks)
    : LibrarySuperClass(window, background, menuRows), m_categoryList(addList("Category/Name", ofCategories)),
      m_bankList(addList("Bank/Name", ofBanks))
{
    showGrouping();
    updateOnlineState(Offline);
    connect(m_form->buttonRefresh, &QAbstractButton::clicked, this, &LibraryProgram::refreshList);
    connect(m_form->buttonBank, &QAbstractButton::toggled, this, [this] { // the button for categories changes with it
        showGrouping();
        updateListView();
    });
}

void LibraryProgram::setMemAPI(ZebIMemAPI& memory)
{
    LibrarySuperClass::setMemAPI(memory);
    CSimpleNotifier::Create(memory, this, QStringLiteral("00kEditorState/kOnline"), 0, SLOT(updateOnlineState(int)));
    updateOnlineState(valueAt(memory, "kEditorState/kOnline"));
}

int LibraryProgram::groupMode() const
{
    return m_form->buttonBank->isChecked() ? ByBank : ByCategory;
}

void LibraryProgram::setGroupMode(int mode)
{
    if (mode == ByCategory)
        m_form->buttonCategory->setChecked(true);
    else if (mode == ByBank)
        m_form->buttonBank->setChecked(true);
}

void LibraryProgram::doCategory()
{
    m_form->buttonCategory->click();
}

void LibraryProgram::doBank()
{
    m_form->buttonBank->click();
}

void LibraryProgram::showGrouping()
{
    showList(groupMode() == ByBank ? m_bankList : m_categoryList);
    m_form->buttonCategory->setFocusProxy(&list());
    m_form->buttonBank->setFocusProxy(&list());
}

void LibraryProgram::updateListView()
{
    if (!m_memory)
        return;
    setUpdatesEnabled(false);
    const int offset = list().scrollOffset();
    list().search({}); // a search could leave out the sound in use
    list().narrowChecked(false);
    if (groupMode() == ByBank)
        fillBankList();
    else
        fillCategoryList();
    list().setScrollOffset(offset); // the offset counts the rows that are found, not all
    searchAgain();
    list().setCurrentItem(list().currentItem()); // scrolls the item into sight
    setUpdatesEnabled(true);
}

void LibraryProgram::updateOnlineState(int state)
{
    m_form->buttonRefresh->setVisible(state == Online);
}

bool LibraryProgram::prepareMenuRow(MenuRow row, const QPoint&)
{
    return !(row == MenuRow::Category && groupMode() == ByCategory) && !(row == MenuRow::Bank && groupMode() == ByBank);
}
