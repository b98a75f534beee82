#include "mainEditor_addon/library_browser/LibraryWave.h"

#include "mainEditor_addon/foundation/view_host.h"
#include "mainEditor_addon/foundation/window_values.h"
#include "mainEditor_addon/page_base/show_if.h"
#include "mainEditor_addon/page_base/undo_step.h"
#include "memapi/editor_interface.h"
#include "memapi/notifiers.h"

#include "ui_LibrarySuperClass.h"

LibraryWave::LibraryWave(ViewHost& window)
    : LibraryProgram(window, ":/img/library/cukv_bak_lib_wave.png", MenuRows::FoldersAndGrouping, {.sortColumn = 1}, {})
{
    showIf(false, {m_form->frameRefresh, m_form->frameFavorite, m_form->frameAudition});
    m_categoryList->addHeader("Bank", 73, Qt::AlignCenter);
    m_categoryList->addHeader("No.", 24, Qt::AlignRight | Qt::AlignVCenter);
    m_bankList->addHeader("No.", 24, Qt::AlignRight | Qt::AlignVCenter);
    m_bankList->addHeader("Category", 83, Qt::AlignCenter);
}

void LibraryWave::setMemAPI(ZebIMemAPI& memory)
{
    LibraryProgram::setMemAPI(memory);
    CSimpleNotifier::Create(memory, this, QStringLiteral("00kEditorState/kSelectElement"), 0, SLOT(followDrumKey(int)));
}

// The user clicks the keys of a drum voice to hear them. The library then chooses for the key that was clicked last.
void LibraryWave::followDrumKey(int key)
{
    if (m_part < 0 || key == m_element || !m_window.selection().drumVoice())
        return;
    keepChoice();
    setPart(m_part, key, false);
}

void LibraryWave::setPart(int part, int index, bool)
{
    m_part = part;
    m_element = index;
    m_bank = ValueAddress("kVoiceElementParam8/kWaveSelect").ofElement(index);
    m_number = ValueAddress("kVoiceElementParam16/kWaveNumber").ofElement(index);
    updateListView();
}

void LibraryWave::fillCategoryList()
{
    fill(*m_categoryList, false);
}

void LibraryWave::fillBankList()
{
    fill(*m_bankList, true);
}

void LibraryWave::fill(CLibraryList& list, bool byBank)
{
    ZebIMemAPI::TBankedNames banks;
    m_memory->waveList(&banks);
    list.saveOpenFolders();
    m_waves.clear();
    for (auto bank = banks.cbegin(); bank != banks.cend(); ++bank) {
        const int bankNumber = static_cast<int>(bank.key());
        QString bankName;
        if (m_memory->waveBankName(bankNumber, &bankName) != S_OK)
            continue;
        for (auto entry = bank->cbegin(); entry != bank->cend(); ++entry) {
            QString category = "--";
            if (entry->contains(':')) // a code for the category, a colon, and the name
                m_memory->waveCategoryName(static_cast<int>(entry->section(':', 0, 0).toUInt() >> 4), &category);
            QString name = entry->section(':', -1);
            if (name.isEmpty())
                name = "---";
            const QString number = QString::number(entry.key());
            if (byBank)
                list.addItem(bankName, name, {number, category});
            else
                list.addItem(category, name, {bankName, number});
            m_waves.append({bankNumber, static_cast<int>(entry.key())});
        }
    }
    list.restoreOpenFolders();

    const Wave current{valueAt(*m_memory, m_bank, m_part), valueAt(*m_memory, m_number, m_part)};
    list.setCurrentItem(static_cast<int>(m_waves.indexOf(current)));
}

void LibraryWave::programChange(int item)
{
    if (!m_memory || item < 0 || item >= m_waves.size())
        return;
    m_memory->beginChoice(ZebIMemAPI::Choice::Waveform, m_part,
                          undoStep(*m_memory, {{m_bank, m_part}, {m_number, m_part}}));
    setValueAt(*m_memory, m_bank, m_waves[item].bank, m_part);
    setValueAt(*m_memory, m_number, m_waves[item].number, m_part);
}
