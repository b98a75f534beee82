#include "mainEditor_addon/library_browser/LibraryPhrase.h"

#include "mainEditor_addon/foundation/window_values.h"
#include "mainEditor_addon/page_base/show_if.h"
#include "mainEditor_addon/page_base/undo_step.h"
#include "memapi/editor_interface.h"

#include "ui_LibrarySuperClass.h"

namespace {

constexpr ValueAddress phraseNumber = "kVoiceAuditionParam16/kPhraseNumber"; // from 1, in the order of the list

} // namespace

LibraryPhrase::LibraryPhrase(ViewHost& window)
    : LibrarySuperClass(window, ":/img/library/cukv_bak_lib_phr.png", MenuRows::Folders)
{
    showIf(false,
           {m_form->frameCategoryBankSelect, m_form->frameRefresh, m_form->frameFavorite, m_form->frameAudition});
    showList(addList("Category/Name", {.commitsImmediately = false}));
    list().addHeader("No.", 24, Qt::AlignRight | Qt::AlignVCenter);
}

void LibraryPhrase::setMemAPI(ZebIMemAPI& memory)
{
    LibrarySuperClass::setMemAPI(memory);
    ZebIMemAPI::TNames entries;
    memory.phraseList(&entries);
    list().saveOpenFolders();
    for (auto entry = entries.cbegin(); entry != entries.cend(); ++entry) {
        QString category; // an entry is its number, a colon, and the name
        memory.phraseCategoryName(entry->section(':', 0, 0).toInt(), &category);
        list().addItem(category, entry->section(':', 1, 1), {QString::number(entry.key())});
    }
    list().restoreOpenFolders();
}

void LibraryPhrase::setPart(int part, int, bool)
{
    if (part == m_part)
        return;
    list().flushPendingCommit(); // the waiting choice is for the part before
    keepChoice();
    m_part = part;
    if (!m_memory)
        return;
    list().release(); // the phrase of the part before must not stay lit
    list().setCurrentItem(valueAt(*m_memory, phraseNumber, part) - 1);
}

void LibraryPhrase::programChange(int item)
{
    if (!m_memory)
        return;
    m_memory->beginChoice(ZebIMemAPI::Choice::Phrase, m_part, undoStep(*m_memory, {{phraseNumber, m_part}}));
    setValueAt(*m_memory, phraseNumber, item + 1, m_part);
}

void LibraryPhrase::giveUpChoice()
{
    if (m_memory)
        m_memory->giveUpChoice(); // a single value, which the device gets at once
}
