/*
 * Shows the voices of a file in two lists, one grouped by bank and one by category, and starts
 * drags from them. loadFile() fetches all keys and texts, and addVoice() turns each usable one
 * into items of both views. m_entries runs parallel to the items of each view, so an item index
 * leads through entry() to the voice behind it; the two must be extended together. m_view chooses
 * the view that entry(), search() and the folding work on. The same index means different voices
 * in the two views.
 */
#include "import_store_addon/ImportList.h"

#include <map>

#include <QDrag>
#include <QMimeData>

#include "cma/models/voice_banks.h"
#include "console/name_map/value_address.h"
#include "import_store_addon/import_block.h"
#include "memapi/editor_interface.h"
#include "utilities/fonts.h"
#include "widgets/library_list/CLibraryList.h"
#include "widgets/library_list/drag_picture.h"
#include "widgets/library_list/library_list_controls.h"
#include "widgets/library_list/library_list_menu.h"
#include "widgets/library_list/voice_text.h"

#include "ui_importList.h"

namespace {

// The upper part of the range that Import.cpp accepts as user voices.
constexpr unsigned int firstMixingVoice = 0x3F8000;
constexpr unsigned int lastMixingVoice = 0x3FFFFF;

constexpr Qt::Alignment right = Qt::AlignRight | Qt::AlignVCenter;

// A key is made of bank select MSB, LSB and program, a byte each: 0x3F0805 is 0x3F, 0x08 and
// program 5. Mixing voices skip the lookup and keep the bank that is set first.
bool findBank(ZebIMemAPI& memory, unsigned int key, int& bank)
{
    bank = CMA::mixingVoiceBank;
    const bool isMixingVoice = key >= firstMixingVoice && key <= lastMixingVoice;
    return isMixingVoice || memory.bankIndexFromBankSelect(key >> 16 & 0xFF, key >> 8 & 0xFF, &bank) == S_OK;
}

} // namespace

// The views stand in the order of the enum View, which is their index in m_views and m_entries.
ImportList::ImportList(QWidget* parent, ZebIMemAPI& memory)
    : QWidget(parent), m_memory(memory), m_form(std::make_unique<Ui::importList>()),
      m_views{new CLibraryList(this, "Bank/Name", {.multiSelect = true, .marksCommitted = false}),
              new CLibraryList(this, "Category/Name", {.sortColumn = 1, .marksCommitted = false})}
{
    m_form->setupUi(this);
    NS_Utilities::adjustFont(this);
    m_controls = new LibraryListControls(*m_form->scrollBar, *m_form->buttonFolderUp, *m_form->buttonFolderDown, this);

    // The columns after the name, in the order in which addVoice() passes their texts. A change
    // here needs the same change there.
    m_views[ByBank]->addHeader("No.", 24, right);
    m_views[ByBank]->addHeader("Category", 103, Qt::AlignCenter);
    m_views[ByBank]->addHeader("Sub", 90, Qt::AlignCenter);
    m_views[ByBank]->addHeader("2nd", 68, Qt::AlignCenter);
    m_views[ByCategory]->addHeader("Sub", 90, Qt::AlignCenter);
    m_views[ByCategory]->addHeader("2nd", 92, Qt::AlignCenter);
    m_views[ByCategory]->addHeader("Bank", 79, Qt::AlignCenter);
    m_views[ByCategory]->addHeader("No.", 24, right);

    using Row = CLibraryEventFilter::Row;
    auto* menu =
        new CLibraryEventFilter(CLibraryEventFilter::Rows::FoldersAndGrouping, *this, this, [this](Row row, auto&) {
            // Reads m_view when it is called, so one filter serves both views. It gives false for
            // the grouping that is already shown.
            return row != (m_view == ByBank ? Row::Bank : Row::Category);
        });
    for (CLibraryList* view : m_views) {
        m_form->stack->addWidget(view);
        view->installEventFilter(menu);
        view->dragStartHandler = [this] { dragVoice(); };
        connect(view, &CLibraryList::selectChanged, this, &ImportList::selectChanged);
    }
}

// Needs the complete Ui::importList, which the header only declares.
ImportList::~ImportList() = default;

void ImportList::setViewMode(View view)
{
    // Has to come first, since currentView() goes by m_view.
    m_view = view;
    m_form->stack->setCurrentWidget(&currentView());
    m_controls->setList(&currentView());
    currentView().release();
    // The other view has its own selection, so listeners such as the import button have to decide
    // anew.
    emit selectChanged();
}

HRESULT ImportList::loadFile(const QString& path)
{
    for (const View view : {ByBank, ByCategory}) {
        m_views[view]->saveOpenFolders();
        // Cleared before reading, so after a failed load entry() returns null for whatever index
        // is asked.
        m_entries[view].clear();
    }
    // The categories are added before the voices, so that they stand in their order, whatever comes first in the file.
    constexpr ValueAddress category{"kVoiceCommonParam8/kVoiceCategory1Main"};
    const int last = m_memory.MAPI_getIndParamMax(category.element, category.parameter, 0, nullptr);
    // voiceMainCategory() takes numbers in which the main categories lie 16 apart, so i = 3 asks
    // for 48.
    for (int i = m_memory.MAPI_getIndParamMin(category.element, category.parameter, 0, nullptr); i <= last; ++i)
        m_views[ByCategory]->addFolder(voiceMainCategory(m_memory, 16 * i));

    // The map sorts by key, so the voices come in bank by bank and in program order within a bank.
    std::map<unsigned int, std::string> voices;
    const HRESULT result = m_memory.importFileEntries(path, &voices);
    if (result == S_OK)
        for (const auto& [key, text] : voices)
            addVoice(key, text);
    allClose();
    if (result == S_OK)
        currentView().setFocus(Qt::OtherFocusReason);
    return result;
}

void ImportList::addVoice(unsigned int key, const std::string& text)
{
    ImportEntry entry{.key = key};
    QString bankName;
    // Left before anything is added, so that items and entries stay in step. Voices whose bank is
    // unknown or is named "Sample" don't show up.
    if (!findBank(m_memory, key, entry.bank) || m_memory.bankName(entry.bank, &bankName) != S_OK
        || bankName == "Sample")
        return;
    // The mixing bank counts in the low four bits, the others in the low byte: 0x3F8012 gives
    // program 2, 0x3F0812 gives 18. The list shows them one higher, as 3 and 19.
    entry.program = static_cast<int>(key & (entry.bank == CMA::mixingVoiceBank ? 0x0F : 0xFF));
    entry.text = text;
    const VoiceText voice(QString::fromStdString(text));
    entry.name = voice.name;

    const QString number = QString::number(entry.program + 1);
    const auto main = [this](int category) { return voiceMainCategory(m_memory, category); };
    const auto sub = [this](int category) { return voiceSubCategory(m_memory, category); };
    // A voice can have more than one place among the categories. It gets an item in each, and the
    // entry is repeated for every item to keep the indexes equal.
    for (const auto& [category, otherCategory, isSecond] : voice.places) {
        m_views[ByCategory]->addItem(main(category), voice.name,
                                     {sub(category), main(otherCategory), bankName, number});
        m_entries[ByCategory].append(entry);
    }
    // The bank view has one item per voice, with the first place as its categories.
    const auto& [category, otherCategory, isSecond] = voice.places.first();
    m_views[ByBank]->addItem(bankName, voice.name, {number, main(category), sub(category), main(otherCategory)},
                             {.kind = m_memory.isDrumBank(entry.bank)});
    m_entries[ByBank].append(entry);
}

const ImportEntry* ImportList::entry(int index) const
{
    const QList<ImportEntry>& entries = m_entries[m_view];
    return index >= 0 && index < entries.size() ? &entries[index] : nullptr;
}

void ImportList::search(const QString& text)
{
    currentView().search(text);
}

void ImportList::allOpen()
{
    currentView().allOpen();
}

void ImportList::allClose()
{
    currentView().allClose();
}

// Drags the selected voices, or the bank whose folder is current.
void ImportList::dragVoice()
{
    // The receiving list compares this number with that of its own window, cast in the same way,
    // and so refuses drags from elsewhere.
    ImportBlock block{.window = static_cast<quint32>(window()->winId()),
                      .entries = currentView().selectedItemIndexes()};
    QStringList names;
    for (const int index : block.entries)
        names.append(entry(index)->name);
    const int first = currentView().currentFolderFirstItem();
    // A whole bank is dragged only if no voice is selected. In the category view a folder is no
    // bank, so nothing is dragged then.
    if (names.isEmpty() && m_view == ByBank && first >= 0) {
        block.isFolder = true;
        // One entry is enough to stand for the bank: importFolder() finds the others as its
        // siblings.
        block.entries = {first};
        m_memory.bankName(entry(first)->bank, &names.emplace_back());
    }
    if (names.isEmpty())
        return;
    // Qt deletes the drag object itself once the drag is over.
    auto* drag = new QDrag(this);
    drag->setMimeData(block.toMimeData());
    drag->setPixmap(dragPicture(names, devicePixelRatio()));
    drag->exec(Qt::CopyAction);
}
