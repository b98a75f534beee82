#include "mainEditor_addon/library_browser/LibraryArpeggio.h"

#include <chrono>

#include "mainEditor_addon/foundation/window_values.h"
#include "mainEditor_addon/page_base/arpeggio_texts.h"
#include "mainEditor_addon/page_base/show_if.h"
#include "memapi/editor_interface.h"
#include "memapi/notifiers.h"

#include "ui_LibrarySuperClass.h"

using namespace std::chrono_literals;

namespace {

constexpr int off = 0; // the type number of an arpeggio that is off
constexpr auto answerTime = 1s;

} // namespace

LibraryArpeggio::LibraryArpeggio(ViewHost& window)
    : LibraryProgram(window, ":/img/library/cukv_bak_lib_arp.png", MenuRows::FoldersAndGrouping, {.sortColumn = 1}, {})
{
    showIf(false, {m_form->frameRefresh, m_form->frameFavorite, m_form->frameAudition});
    m_categoryList->addHeader("Sub", 73, Qt::AlignCenter);
    m_categoryList->addHeader("Bank", 73, Qt::AlignCenter);
    m_categoryList->addHeader("No.", 24, Qt::AlignRight | Qt::AlignVCenter);
    m_bankList->addHeader("No.", 24, Qt::AlignRight | Qt::AlignVCenter);
    m_bankList->addHeader("Category", 83, Qt::AlignCenter);
    m_bankList->addHeader("Sub", 73, Qt::AlignCenter);
}

void LibraryArpeggio::setMemAPI(ZebIMemAPI& memory)
{
    LibraryProgram::setMemAPI(memory);
    CSimpleNotifier::Create(memory, this, QStringLiteral("00kArpeggioCommonParam8/kIndex"), 0, SLOT(updateSF(int)));
}

void LibraryArpeggio::updateSF(int index)
{
    if (isVisible() && index != m_index)
        decideClose();
}

void LibraryArpeggio::setPart(int part, int index, bool)
{
    m_part = part;
    m_index = index;
    updateListView();
}

void LibraryArpeggio::fillCategoryList()
{
    fill(*m_categoryList, false);
}

void LibraryArpeggio::fillBankList()
{
    fill(*m_bankList, true);
}

void LibraryArpeggio::fill(CLibraryList& list, bool byBank)
{
    ZebIMemAPI::TNames entries;
    m_memory->arpeggioList(&entries);
    list.saveOpenFolders();
    m_types.clear();
    const auto add = [&](int type, const QString& entry) {
        const ArpeggioTexts texts(*m_memory, type, entry);
        if (byBank)
            list.addItem(texts.bank, texts.name, {texts.number, texts.category, texts.subCategory});
        else
            list.addItem(texts.category, texts.name, {texts.subCategory, texts.bank, texts.number});
        m_types.append(type);
    };
    if (byBank)
        add(off, {});
    for (auto entry = entries.cbegin(); entry != entries.cend(); ++entry)
        add(static_cast<int>(entry.key()), *entry);
    if (!byBank)
        add(off, {});
    list.restoreOpenFolders();

    list.setCurrentItem(static_cast<int>(m_types.indexOf(currentType())));
}

int LibraryArpeggio::currentType() const
{
    return valueAt(*m_memory, ValueAddress("kArpeggioPartParam16/kAssignTypeSf1").next(m_index), m_part);
}

void LibraryArpeggio::programChange(int item)
{
    if (!m_memory || item < 0 || item >= m_types.size())
        return;
    m_chosenType = m_types[item];
    m_answerTime.setRemainingTime(answerTime);
    m_memory->beginChoice(ZebIMemAPI::Choice::ArpeggioType, m_part, {});
    m_memory->setArpeggioType(m_part, m_index, m_chosenType);
}

// Also true until the device has answered with the chosen type, for a second at most. An answer after Cancel would
// replace the old type, which Cancel has brought back.
bool LibraryArpeggio::isBusy() const
{
    return LibraryProgram::isBusy() || (!m_answerTime.hasExpired() && currentType() != m_chosenType);
}
