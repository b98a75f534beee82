/*
 * Lists the voices of a chosen file beside the user banks and copies picked voices from one to the
 * other. The path comes in through fileOpenClicked() or open(), m_list reads the file, and m_path
 * keeps its name because the voice contents are fetched from it later, during the import. Button,
 * folder import and drops all end in importEntries(), which reads the voices first, then asks
 * whether the places may be replaced, and then writes. attach() has to run before the rest, since
 * it creates both lists. Entry and target numbers are item indexes of those lists, so they hold
 * just as long as the lists stay as they are.
 */
#include "import_store_addon/Import.h"

#include <algorithm>
#include <iterator>

#include <QFileDialog>
#include <QMessageBox>
#include <QPointer>
#include <QTimer>

#include "app_server/app_server.h"
#include "cma/models/voice_banks.h"
#include "console/foundation/wait_cursor.h"
#include "console/library/voice_change.h"
#include "import_store_addon/ImportList.h"
#include "import_store_addon/ImportUserBankList.h"
#include "include/preferences.h"
#include "memapi/editor_interface.h"
#include "utilities/document.h"
#include "widgets/foundation/saved_preferences.h"
#include "widgets/library_list/CLibraryList.h"

#include "ui_import.h"

namespace {

constexpr QPoint listPlace(79, 98);
constexpr QPoint banksPlace(581, 98);

// Keys outside this range are listed but not imported. Split as findBank() in ImportList.cpp does
// it, the range starts at bank select 0x3F/0x08, program 0, and it includes the mixing voices from
// 0x3F8000 on.
constexpr unsigned int firstUserVoice = 0x3F0800;
constexpr unsigned int lastUserVoice = 0x3FFFFF;

// Extensions stand in both spellings, since some desktops' dialogs tell them apart.
const char* const fileKinds = "CORDA-UNIT KV Editor Files (*.k1d *.K1D);;"
                              "CORDA KV Editor Files (*.k0d *.K0D);;"
                              "CORDA LQ6/7/8 & TR6/TR8 Voice Editor files (*.p7d *.P7D);;"
                              "CORDA LQ6/7/8 & TR6/TR8 Multi Part Editor files (*.n2d *.n4d *.N2D *.N4D);;"
                              "CORDA-UNIT LQ Voice Editor files (*.p9d *.P9D);;"
                              "CORDA-UNIT LQ Multi Part Editor files (*.n3d *.N3D);;"
                              "CORDA KV All (*.k0b *.K0B);;"
                              "CORDA KV All Voice (*.k0w *.K0W)";

// Null when the object behind the memory is not a document, so callers have to test the result.
NS_Utilities::TDocuSaveLoad* documentOf(ZebIMemAPI& memory)
{
    return dynamic_cast<NS_Utilities::TDocuSaveLoad*>(memory.MAPI_qself());
}

} // namespace

Import::Import(IClientServices* services)
    : ModalWindow(services, EndsCompareAndLibraries | FollowsPart), m_form(std::make_unique<Ui::import>())
{
    m_form->setupUi(this);
    // Stays hidden until selectChanged() finds a pair that can be imported.
    m_form->btnImport->hide();
    connect(m_form->btnClose, &QAbstractButton::clicked, this, &QWidget::close);
    connect(m_form->btnFileOpen, &QAbstractButton::clicked, this, &Import::fileOpenClicked);
    connect(m_form->btnImport, &QAbstractButton::clicked, this, &Import::importClicked);
}

// Defaulted here and not in the header, because deleting m_form needs the complete Ui::import.
Import::~Import() = default;

void Import::attach()
{
    m_list = new ImportList(this, *memory());
    m_list->move(listPlace);
    m_list->show();
    m_banks = new ImportUserBankList(*this, *memory());
    m_banks->move(banksPlace);
    m_banks->show();
    setFocusProxy(&m_banks->list());
    connect(m_form->searchWord, &QLineEdit::textChanged, m_list, &ImportList::search);
    connect(m_list, &ImportList::clickCategory, m_form->buttonCategory, &QAbstractButton::click);
    connect(m_list, &ImportList::clickBank, m_form->buttonBank, &QAbstractButton::click);
    connect(m_list, &ImportList::selectChanged, this, &Import::selectChanged);
    connect(m_banks, &UserBankList::selectChanged, this, &Import::selectChanged);
    // One signal serves both views: checked means by bank, unchecked by category.
    connect(m_form->buttonBank, &QAbstractButton::toggled, this, &Import::showView);
    // Comes last, so that a toggle of buttonBank that follows from it already reaches showView()
    // and finds both lists in place.
    m_form->buttonCategory->click();
}

void Import::showView(bool byBank)
{
    m_list->setViewMode(byBank ? ImportList::ByBank : ImportList::ByCategory);
    // ImportList::search() works on the current view alone, so the view that has just come up
    // needs the word again.
    m_list->search(m_form->searchWord->text());
    for (QWidget* button : {m_form->buttonBank, m_form->buttonCategory})
        button->setFocusProxy(&m_list->currentView());
}

void Import::fileOpenClicked()
{
    NS_Utilities::TDocuSaveLoad* document = memory() ? documentOf(*memory()) : nullptr;
    IPrefsQuery* preferences = memory() ? memory()->MAPI_prefs() : nullptr;
    if (!document || !preferences)
        return;
    QString folder = preferences->value(Preference::importFolder).toString();
    // The remembered folder may have been removed since, and then the working directory takes its
    // place.
    if (folder.isEmpty() || !QFileInfo(folder).isDir())
        folder = document->DSL_getWorkingDirectry();
    const QString path = QFileDialog::getOpenFileName(this, {}, folder, fileKinds);
    if (path.isEmpty())
        return;
    // absolutePath() ends without a slash. The folder is remembered before the file is read, so it
    // stays even if loading fails.
    preferences->setValue(Preference::importFolder, QFileInfo(path).absolutePath() + '/');
    savePreferences(*preferences);
    open(path);
}

void Import::open(const QString& path)
{
    // A word left from the last file would otherwise stay in the field, and it would also keep
    // canImportFolder() false.
    m_form->searchWord->clear();
    HRESULT result = S_OK;
    {
        // The braces end the wait cursor before a fault is shown to the user.
        const WaitCursor cursor;
        result = m_list->loadFile(path);
    }
    // After a failure the path is empty, like the entries, so no later read can go to the file
    // that was listed before.
    m_path = result == S_OK ? path : QString();
    // Cuts at both kinds of separator: "C:\a\b.k1d" has no slash and passes the first section
    // whole, and the second leaves "b.k1d".
    m_form->lblFileName->setText(m_path.section('/', -1).section('\\', -1));
    NS_Utilities::TDocuSaveLoad* document = documentOf(*memory());
    if (result != S_OK && document)
        document->DSL_tellFault(this, path, result);
}

bool Import::isDrumVoice(const ImportEntry& voice) const
{
    // The mixing bank holds normal and drum voices, so there the bank number doesn't decide and
    // the content has to be read from the file. A voice that can't be read counts as not being a
    // drum voice.
    if (voice.bank != int(CMA::mixingVoiceBank))
        return memory()->isDrumBank(voice.bank);
    QByteArray data;
    return memory()->importFileEntry(m_path, static_cast<int>(voice.key), &data) == S_OK && memory()->isDrumVoice(data);
}

bool Import::canImport(int entry, int target) const
{
    const ImportEntry* voice = m_list->entry(entry);
    const std::optional<VoiceSlot> slot = m_banks->itemBankProgram(target);
    // The same bank is accepted without a look at the kind, which also spares reading the file.
    // Otherwise the kinds must match: a drum voice from the mixing bank can go to a drum bank, but
    // not to a normal one.
    return voice && slot && (slot->bank == voice->bank || isDrumVoice(*voice) == memory()->isDrumBank(slot->bank));
}

// Not during a search: the user sees only some of the voices that would replace the bank.
bool Import::canImportFolder(int entry, int target) const
{
    return m_list->viewMode() == ImportList::ByBank && m_form->searchWord->text().trimmed().isEmpty()
           && canImport(entry, target);
}

// Reads the voices of the entries, up to the first one that its target can't have.
QList<VoiceChange> Import::readVoices(const QList<int>& entries, const QList<int>& targets) const
{
    const WaitCursor cursor;
    QList<VoiceChange> voices;
    // The shorter list sets the limit: five entries and three targets give three voices at most.
    // canImport() also ensures that the entry and the slot exist, which the next two lines
    // dereference.
    for (qsizetype i = 0; i < std::min(entries.size(), targets.size()) && canImport(entries[i], targets[i]); ++i) {
        const ImportEntry& entry = *m_list->entry(entries[i]);
        VoiceChange voice{*m_banks->itemBankProgram(targets[i]), {QByteArray::fromStdString(entry.text), {}}};
        // Ends the loop instead of skipping the voice, so that voices[i] always belongs to
        // entries[i]. importEntries() relies on that when it names the entry that failed.
        if (entry.key < firstUserVoice || entry.key > lastUserVoice
            || memory()->importFileEntry(m_path, static_cast<int>(entry.key), &voice.content.data) != S_OK)
            break;
        voices.append(voice);
    }
    return voices;
}

bool Import::importEntries(const QList<int>& entries, int firstTarget)
{
    const QList<int> targets = m_banks->list().itemsFrom(firstTarget);
    const qsizetype count = std::min(entries.size(), targets.size());
    if (count == 0)
        return false;
    // All contents are read before the question, so the answer covers exactly the voices that
    // would be written.
    const QList<VoiceChange> voices = readVoices(entries, targets);
    const QPointer<Import> self(this); // The user can close the program meanwhile.
    const HRESULT allowed = memory()->mayReplaceVoices(voices);
    // S_FALSE ends the import without a message. Any other result than S_OK goes on: the loop
    // below then writes nothing, and the first entry is reported as failed.
    if (!self || allowed == S_FALSE)
        return false;
    const WaitCursor cursor;
    qsizetype done = 0;
    // Stops at the first failure, so done is both the number of voices written and the index of
    // the entry that failed.
    while (allowed == S_OK && done < voices.size() && writeVoice(*memory(), voices[done]))
        ++done;
    m_banks->showNames();
    // Catches failures in reading and in writing alike. With count 4 and only three voices read,
    // done ends at 3 and entries[3] is named.
    const ImportEntry* failed = done < count ? m_list->entry(entries[done]) : nullptr;
    const QString name = failed ? failed->name : QString();
    memory()->sendQueuedContent(); // After a failure, too: the device gets the same voices.
    // The name is copied because the list may show another file when the timer fires. With this as
    // its context, the call is dropped if the window is gone by then.
    if (self && done < count)
        QTimer::singleShot(0, this, [this, name] {
            QMessageBox::warning(this, window()->windowTitle(),
                                 tr("\"%1\" could not be imported. Its place is as it was.").arg(name));
        });
    return done == count;
}

bool Import::importFolder(int entry, int target)
{
    // Starts at the first place of the target's bank, whichever of its items was given; -1 stands
    // for no place at all.
    return importEntries(m_list->currentView().siblingItems(entry), m_banks->list().siblingItems(target).value(0, -1));
}

void Import::importClicked()
{
    CAppServer::PrepareForBusyAction();
    const QList<int> entries = m_list->currentView().selectedItemIndexes();
    const int target = m_banks->list().currentItem();
    const int folder = m_list->currentView().currentFolderFirstItem();
    const int targetFolder = m_banks->list().currentFolderFirstItem();
    // Selected voices go before a folder, and selectChanged() decides in the same order. The
    // voices aren't checked here, since readVoices() does that one by one.
    if (!entries.isEmpty() && target >= 0)
        importEntries(entries, target);
    else if (canImportFolder(folder, targetFolder))
        importFolder(folder, targetFolder);
}

void Import::selectChanged()
{
    const QList<int> entries = m_list->currentView().selectedItemIndexes();
    const int target = m_banks->list().currentItem();
    const bool isPossible =
        !entries.isEmpty() && target >= 0
            ? canImport(entries.first(), target)
            : canImportFolder(m_list->currentView().currentFolderFirstItem(), m_banks->list().currentFolderFirstItem());
    m_form->btnImport->setVisible(isPossible);
}
