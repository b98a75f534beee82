#include "mainEditor_addon/library_browser/LibraryMulti.h"

#include "console/foundation/wait_cursor.h"
#include "mainEditor_addon/foundation/view_host.h"
#include "mainEditor_addon/foundation/wait_bulk_scope.h"
#include "mainEditor_addon/page_base/show_if.h"
#include "memapi/editor_interface.h"

#include "ui_LibrarySuperClass.h"

LibraryMulti::LibraryMulti(ViewHost& window)
    : LibrarySuperClass(window, ":/img/library/cukv_bak_lib_multi.png", MenuRows::Folders)
{
    showIf(false,
           {m_form->frameCategoryBankSelect, m_form->frameRefresh, m_form->frameFavorite, m_form->frameAudition});
    showList(addList("Bank/Name", {.commitsImmediately = false}));
    list().addHeader("No.", 24, Qt::AlignRight | Qt::AlignVCenter);
}

void LibraryMulti::setMemAPI(ZebIMemAPI& memory)
{
    LibrarySuperClass::setMemAPI(memory);
    ZebIMemAPI::TBankedNames banks;
    memory.multiList(&banks);
    list().saveOpenFolders();
    for (auto bank = banks.cbegin(); bank != banks.cend(); ++bank) {
        const int bankNumber = static_cast<int>(bank.key());
        QString bankName;
        if (memory.multiBankName(bankNumber, &bankName) != S_OK)
            continue;
        for (auto name = bank->cbegin(); name != bank->cend(); ++name) {
            list().addItem(bankName, *name, {QString::number(name.key() + 1)});
            m_multis.append({bankNumber, static_cast<int>(name.key())});
        }
    }
    list().restoreOpenFolders();
}

void LibraryMulti::programChange(int item)
{
    m_chosen = item;
}

void LibraryMulti::keepChoice()
{
    if (m_chosen < 0)
        return;
    const WaitCursor cursor;
    const CWaitBulkScope scope(m_window);
    m_memory->loadPresetMulti(m_multis[m_chosen].bank, m_multis[m_chosen].number);
    m_memory->MAPI_flushUndoBuffers();
}

// Gives up the chosen multi: it is loaded only when the user closes the library with OK.
void LibraryMulti::externalClose()
{
    cancelClose();
}
