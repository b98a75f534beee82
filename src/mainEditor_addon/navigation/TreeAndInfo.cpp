/*
 * Holds three page trees in the same place, of which the one in m_shown is selected, and the pane
 * with information. A new selection arrives in followSelection() and passes through showTree() to
 * selectTree(), while restoreState() sets m_shown itself and goes straight to selectTree().
 * Changes of mode go to all trees, but copying and the open libraries concern the part tree alone.
 */
#include "mainEditor_addon/navigation/TreeAndInfo.h"

#include "include/preferences.h"
#include "mainEditor_addon/foundation/view_host.h"
#include "mainEditor_addon/navigation/TreeADnBUS.h"
#include "mainEditor_addon/navigation/TreeMultiCommon.h"
#include "mainEditor_addon/navigation/TreePart.h"
#include "memapi/editor_interface.h"
#include "widgets/foundation/saved_preferences.h"

#include "ui_TreeAndInfo.h"

namespace {

constexpr QPoint treePlace(0, 31);

} // namespace

TreeAndInfo::TreeAndInfo(QWidget* parent, const Selection& selection, ViewHost& window)
    : CBgFrame(parent), m_selection(selection), m_ui(std::make_unique<Ui::TreeAndInfo>())
{
    m_ui->setupUi(this);
    m_part = new TreePart(this, window);
    // The values of enum Tree index this list, so both must keep the same order. It also fixes the
    // layout of the saved state.
    m_trees = {new TreeMultiCommon(this, window), m_part, new TreeADnBUS(this, window)};
    for (PageTree* tree : m_trees)
        tree->move(treePlace);
    connect(&selection, &Selection::voiceModeChanged, this, &TreeAndInfo::voiceMode);
    connect(&selection, &Selection::selected, this, &TreeAndInfo::followSelection);
    connect(m_ui->infoButton, &QAbstractButton::toggled, this, &TreeAndInfo::showInformation);
    installEventFilter(window.newMenu(ViewHost::MenuPlace::Navigation, this));
}

TreeAndInfo::~TreeAndInfo() = default;

void TreeAndInfo::setMemAPI(ZebIMemAPI& memory)
{
    m_memory = &memory;
    memory.assignEditContext(&editSwitch(), -1, -1, -1); // makes the switch report the pointer
    for (PageTree* tree : m_trees)
        tree->setMemAPI(memory);
    // If this changes the button, showInformation() runs, finds the preference equal to the new
    // state and saves nothing.
    if (IPrefsQuery* preferences = memory.MAPI_prefs())
        m_ui->infoButton->setChecked(preferences->value(Preference::informationPane).toInt() != 0);
}

void TreeAndInfo::refreshEditors()
{
    for (PageTree* tree : m_trees)
        tree->refreshPages();
}

COnOffButton& TreeAndInfo::editSwitch()
{
    return *m_ui->slideScreenButton;
}

CLabelDisplay& TreeAndInfo::information()
{
    return *m_ui->info;
}

void TreeAndInfo::saveState(QDataStream& stream) const
{
    // The shown tree's number comes first, then the numbers of each tree, without any counts
    // between them.
    stream << qint32(m_shown);
    for (const PageTree* tree : m_trees)
        for (const qint32 number : tree->state())
            stream << number;
}

void TreeAndInfo::restoreState(QDataStream& stream)
{
    // One number for the shown tree and 12 for the trees together. What their state() lists hold
    // must add up to 12, so a tree that saves more needs a larger array here.
    std::array<qint32, 13> state{};
    for (qint32& number : state)
        stream >> number;
    // Everything is read before anything is used, so a stream that is too short changes nothing.
    if (stream.status() != QDataStream::Ok)
        return;
    auto next = state.begin() + 1;
    for (PageTree* tree : m_trees) {
        // The tree's present state tells how many numbers belong to it. If the first tree has two,
        // it gets state[1] and state[2], and the next one begins at state[3].
        const auto count = tree->state().size();
        tree->restoreState({next, next + count});
        next += count;
    }
    // A number outside the range, such as NoTree saved while no tree was shown, leaves the present
    // tree in place.
    if (state[0] >= 0 && state[0] < NoTree)
        m_shown = static_cast<Tree>(state[0]);
    selectTree();
}

void TreeAndInfo::followSelection()
{
    switch (m_selection.kind()) {
    case Selection::MultiCommon:
        return setMultiCommon();
    case Selection::Part:
        return setPart(m_selection.partInMode());
    case Selection::AudioInput:
        return setADnBUS();
    }
}

void TreeAndInfo::showTree(Tree tree)
{
    // exchange() stores the new tree and returns the old one. If they are equal, the tree is
    // already selected and keeps its page.
    if (std::exchange(m_shown, tree) == tree)
        return;
    selectTree();
    m_trees[tree]->offerCopying();
}

void TreeAndInfo::selectTree()
{
    // NoTree is no index into m_trees. It can still be set here when a restored state named no
    // tree.
    if (m_shown == NoTree)
        return;
    m_trees[m_shown]->selected();
    for (PageTree* tree : m_trees)
        if (tree != m_trees[m_shown])
            tree->selected(false);
}

void TreeAndInfo::setMultiCommon()
{
    showTree(MultiCommonTree);
}

void TreeAndInfo::setPart(int part)
{
    // Comes first so that the tree is selected with the right part. It also runs when the part
    // tree is already shown and showTree() returns early, which is how a step from one part to
    // another gets through.
    m_part->setPart(part);
    showTree(PartTree);
}

void TreeAndInfo::setADnBUS()
{
    showTree(AudioInputTree);
}

void TreeAndInfo::compareMode(bool on)
{
    for (PageTree* tree : m_trees)
        tree->compareMode(on);
}

void TreeAndInfo::voiceMode(bool on)
{
    for (PageTree* tree : m_trees)
        tree->voiceMode(on);
}

void TreeAndInfo::arpeggioLibraryOpen(bool open)
{
    m_part->arpeggioLibraryOpen(open);
}

void TreeAndInfo::waveLibraryOpen(bool open, int element)
{
    m_part->waveLibraryOpen(open, element);
}

void TreeAndInfo::showInformation(bool on)
{
    m_ui->info->setVisible(on);
    IPrefsQuery* preferences = m_memory ? m_memory->MAPI_prefs() : nullptr;
    // Saves only a real change: a stored 1 and a pane switched on are equal, so nothing is
    // written. Before setMemAPI() there are no preferences, and only the pane itself changes.
    if (!preferences || (preferences->value(Preference::informationPane).toInt() != 0) == on)
        return;
    preferences->setValue(Preference::informationPane, int(on));
    savePreferences(*preferences);
}

// Only parts have pages that can be copied.
bool TreeAndInfo::canCopyPage() const
{
    return m_shown == PartTree && m_part->canCopyPage();
}

bool TreeAndInfo::canPastePage() const
{
    return m_shown == PartTree && m_part->canPastePage();
}

void TreeAndInfo::copyPage()
{
    if (m_shown == PartTree)
        m_part->copyPage();
}

void TreeAndInfo::pastePage()
{
    if (m_shown == PartTree)
        m_part->pastePage();
}
