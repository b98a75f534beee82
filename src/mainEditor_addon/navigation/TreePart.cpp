#include "mainEditor_addon/navigation/TreePart.h"

#include "mainEditor_addon/element_pages/ElementAll.h"
#include "mainEditor_addon/element_pages/ElementOscillatorPitch.h"
#include "mainEditor_addon/foundation/selection.h"
#include "mainEditor_addon/page_base/CElementEditor.h"
#include "mainEditor_addon/part_pages/PartCommonArpeggiator.h"
#include "memapi/editor_interface.h"
#include "memapi/notifiers.h"
#include "utilities/picture.h"
#include "widgets/foundation/parameter_value.h"

#include "ui_TreePart.h"

namespace {

constexpr QColor keyTabColor(3, 148, 208);

} // namespace

TreePart::TreePart(QWidget* parent, ViewHost& window) : PageTree(parent, window), m_ui(std::make_unique<Ui::TreePart>())
{
    m_ui->setupUi(this);
    for (auto* button : findChildren<QAbstractButton*>())
        if (button != m_ui->elementSwitchDrum)
            addButton(*button);
    connect(m_ui->selectDrumKey, &QAbstractButton::clicked, m_ui->spinDrumKey, qOverload<>(&QWidget::setFocus));
    connect(m_ui->selectDrumKey, &QAbstractButton::toggled, this, [this](bool on) {
        m_ui->backgroundDrumKey->setBackgroundColor(on ? keyTabColor : QColor(Qt::transparent));
    });

    m_switchCover.hide();

    TreePart::voiceMode(m_selection.voiceMode());
    showVoiceType(false);
}

TreePart::~TreePart() = default;

void TreePart::setMemAPI(ZebIMemAPI& memory)
{
    PageTree::setMemAPI(memory);
    memory.assignEditContext(m_ui->spinDrumKey, -1, -1, -1);
    m_drumKey = CSimpleNotifier::Create(memory, this, "00kEditorState/kSelectElement", 0, SLOT(updateDrumKey()));
    m_drumKey->setAlwaysUpdate(true); // reports even values that getValue() has read before
    updateDrumKey();
    const int part = m_selection.partInMode();
    m_editFlags.append(CSimpleNotifier::Create(memory, this, "FEkEditFlag/kVoice", part, SLOT(updateEditFlag())));
    updateEditFlag();
    m_voiceChange =
        CSimpleNotifier::Create(memory, this, "FEkEditorState/kVoiceChange", part, SLOT(updateVoiceChange()));
    m_voiceChange->setAlwaysUpdate(true);
    updateVoiceChange();
}

// ---- What is chosen ----

TreePart::Section TreePart::section() const
{
    return static_cast<Section>(
        checkedIn(m_showsDrumVoice ? *m_ui->selectDrumPartCommonElement : *m_ui->selectNormalPartCommonElement));
}

int TreePart::element() const
{
    if (m_showsDrumVoice)
        return m_drumKey->getValue();
    return checkedIn(*m_ui->selectElement1_8);
}

PageId TreePart::chosenPage() const
{
    const auto pageIn = [](PageId first, const QWidget& entries) {
        return static_cast<PageId>(static_cast<int>(first) + checkedIn(entries));
    };
    if (section() == PartCommon)
        return pageIn(PageId::PartCommonGeneral, *m_ui->treePartCommonSelect);
    if (section() == AllElements)
        return PageId::ElementAll;
    if (m_ui->selectElementFilter->isChecked())
        return pageIn(PageId::ElementFilterTypeFEG, *m_ui->treeElementFilterSelect);
    if (m_ui->selectElementAmplitude->isChecked())
        return pageIn(PageId::ElementAmplitudeLevelPanAEG, *m_ui->treeElementAmplitudeSelect);
    return m_ui->selectElementLFOEQ->isChecked() ? PageId::ElementLFOEQ : PageId::ElementOscillatorPitch;
}

QWidget* TreePart::tabOf(Section section) const
{
    if (section == PartCommon)
        return m_showsDrumVoice ? m_ui->selectDrumPartCommon : m_ui->selectNormalPartCommon;
    if (section == AllElements)
        return m_ui->selectNormalElementAll;
    return m_showsDrumVoice ? m_ui->selectDrumKey : checkedButton(*m_ui->selectElement1_8);
}

QWidget* TreePart::entryOf(Section section) const
{
    return checkedButton(section == PartCommon ? *m_ui->treePartCommonSelect : *m_ui->treeElementSelect);
}

QWidget* TreePart::pagesOfGroup() const
{
    if (m_ui->selectElementFilter->isChecked())
        return m_ui->treeElementFilterSelect;
    return m_ui->selectElementAmplitude->isChecked() ? m_ui->treeElementAmplitudeSelect : nullptr;
}

CPartEditor* TreePart::builtPage(PageId page) const
{
    return qobject_cast<CPartEditor*>(PageTree::builtPage(page));
}

void TreePart::bindPage(CPartEditor& page) const
{
    const int part = m_selection.partInMode();
    if (page.isBoundTo(part, element()))
        return;
    if (auto* elementPage = qobject_cast<CElementEditor*>(&page))
        elementPage->setPartElement(part, element());
    else
        page.setPart(part);
}

void TreePart::preparePage(CEditor& page)
{
    if (auto* partPage = qobject_cast<CPartEditor*>(&page)) {
        bindPage(*partPage);
        partPage->setDrumVoice(m_showsDrumVoice);
    }
}

// ---- Choosing ----

void TreePart::press(QAbstractButton& button)
{
    if (button.isCheckable())
        button.setChecked(true);
    const CopyFocus focus = focusOf(button);
    const bool common = focus == CopyFocus::PartCommonTab || focus == CopyFocus::PartCommonEntry;
    selectSection(common ? PartCommon : focus == CopyFocus::AllElementsTab ? AllElements : Elements);
    m_copyFocus = focus;
}

TreePart::CopyFocus TreePart::focusOf(const QWidget& button) const
{
    if (m_ui->treePartCommonSelect->isAncestorOf(&button))
        return CopyFocus::PartCommonEntry;
    if (m_ui->treeElement->isAncestorOf(&button))
        return CopyFocus::ElementEntry;
    if (&button == m_ui->selectNormalPartCommon || &button == m_ui->selectDrumPartCommon)
        return CopyFocus::PartCommonTab;
    return &button == m_ui->selectNormalElementAll ? CopyFocus::AllElementsTab : CopyFocus::ElementTab;
}

// Left and right lead from the tabs to the entries and back.
QWidget* TreePart::leftOf(const QWidget& button) const
{
    const QObject* column = button.parent();
    if (column == m_ui->treePartCommonSelect)
        return tabOf(PartCommon);
    if (column == m_ui->selectElement1_8)
        return m_ui->selectNormalElement;
    if (column == m_ui->treeElementSelect)
        return tabOf(Elements);
    if (column == m_ui->treeElementFilterSelect)
        return m_ui->selectElementFilter;
    return column == m_ui->treeElementAmplitudeSelect ? m_ui->selectElementAmplitude : nullptr;
}

QWidget* TreePart::rightOf(const QWidget& button) const
{
    if (&button == tabOf(PartCommon))
        return entryOf(PartCommon);
    if (&button == m_ui->selectNormalElement)
        return tabOf(Elements);
    if (&button == tabOf(Elements))
        return entryOf(Elements);
    const QWidget* pages = &button == entryOf(Elements) && !m_showsDrumVoice ? pagesOfGroup() : nullptr;
    return pages ? checkedButton(*pages) : nullptr;
}

bool TreePart::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() == QEvent::Wheel && watched == m_ui->selectDrumKey)
        QCoreApplication::sendEvent(m_ui->spinDrumKey, event);
    return PageTree::eventFilter(watched, event);
}

void TreePart::focusMoved(QWidget& button)
{
    m_copyFocus = focusOf(button);
}

void TreePart::selectSection(Section section)
{
    checkIn(*m_ui->selectNormalPartCommonElement, section);
    checkIn(*m_ui->selectDrumPartCommonElement, section);
    if (m_showsDrumVoice)
        checkWhatDrumVoicesHave(section);
    updatePictures();

    offerCopying();
    showPage(chosenPage(), tabOf(section), section == AllElements ? nullptr : entryOf(section));
}

void TreePart::partElementFilterSelected(bool on)
{
    if (on)
        selectElementGroup(*m_ui->selectElementFilter);
}

void TreePart::partElementAmplitudeSelected(bool on)
{
    if (on)
        selectElementGroup(*m_ui->selectElementAmplitude);
}

void TreePart::selectElementGroup(QAbstractButton& group)
{
    group.setChecked(true);
    selectSection(Elements);
}

// Checks other entries in place of those that drum voices lack, but only in this section. The other section keeps its
// choice for the next part with a normal voice.
void TreePart::checkWhatDrumVoicesHave(Section section)
{
    if (section == PartCommon) {
        if (m_ui->selectPartCommonLFO->isChecked())
            m_ui->selectPartCommonGeneral->setChecked(true);
        return;
    }
    m_ui->selectElement1->setChecked(true);
    if (const QWidget* pages = pagesOfGroup())
        checkIn(*pages, 0);
}

void TreePart::selected(bool on)
{
    PageTree::selected(on);
    if (!on)
        return;
    selectSection(section());
    m_copyFocus = CopyFocus::None;
}

QList<qint32> TreePart::state() const
{
    return {section(),
            checkedIn(*m_ui->treePartCommonSelect),
            checkedIn(*m_ui->treeElementSelect),
            checkedIn(*m_ui->treeElementFilterSelect),
            checkedIn(*m_ui->treeElementAmplitudeSelect),
            m_showsDrumVoice ? 0 : element(),
            effectSelection()};
}

void TreePart::restoreState(std::span<const qint32> state)
{
    checkIn(m_showsDrumVoice ? *m_ui->selectDrumPartCommonElement : *m_ui->selectNormalPartCommonElement, state[0]);
    checkIn(*m_ui->treePartCommonSelect, state[1]);
    checkIn(*m_ui->treeElementSelect, state[2]);
    checkIn(*m_ui->treeElementFilterSelect, state[3]);
    checkIn(*m_ui->treeElementAmplitudeSelect, state[4]);
    checkIn(*m_ui->selectElement1_8, state[5]);
    restoreEffectSelection(state[6]);
}

// ---- The part and its voice ----

void TreePart::setPart(int part)
{
    if (!m_memory)
        return;
    freeze();
    const QSignalBlocker blocker(m_voiceChange);
    m_memory->assignPartContext(m_voiceChange, part);
    m_memory->assignPartContext(m_editFlags.last(), part); // the last flag is that of the voice
    m_memory->assignPartContext(m_ui->elementSwitchNormal, part);
    m_memory->assignPartElementContext2(m_ui->elementSwitchDrum, part, m_drumKey->getValue());
    showVoiceType(m_selection.drumVoice());
    if (m_voiceChange->getValue() == 0)
        thaw();
}

void TreePart::updateVoiceChange()
{
    if (!m_voiceChange)
        return;
    if (m_voiceChange->getValue() != 0) {
        freeze();
        return;
    }
    if (m_selection.drumVoice() != m_showsDrumVoice) {
        freeze();
        showVoiceType(!m_showsDrumVoice);
    }
    thaw();
}

// Stops painting while the framework changes the voice.
void TreePart::freeze()
{
    setUpdatesEnabled(false);
    if (m_page && !m_frozenPage) {
        m_frozenPage = m_page;
        m_frozenPage->lockUpdates();
    }
}

void TreePart::thaw()
{
    setUpdatesEnabled(true);
    if (m_frozenPage)
        m_frozenPage->unlockUpdates();
    m_frozenPage = nullptr;
}

void TreePart::showVoiceType(bool drum)
{
    m_showsDrumVoice = drum;
    setBackgroundPicture(drum ? ":/img/center/cukv_bak_inf_drum_voice.png" : ":/img/center/cukv_bak_inf_par_com.png");
    m_ui->selectNormal->setVisible(!drum);
    m_ui->elementSwitchNormal->setVisible(!drum);
    m_ui->selectDrum->setVisible(drum);
    m_ui->elementSwitchDrum->setVisible(drum);
    m_ui->selectPartCommonLFO->setVisible(!drum);
    updateSwitchCover();
    selectAgain();
}

void TreePart::updateDrumKey()
{
    if (!m_drumKey)
        return;
    const int key = m_drumKey->getValue();
    m_memory->assignPartElementContext2(m_ui->elementSwitchDrum, m_selection.partInMode(), key);
    m_ui->elementSwitchDrum->setVisible(m_showsDrumVoice);
    if (auto* page = qobject_cast<CElementEditor*>(m_page))
        bindPage(*page);
    m_ui->labelDrumKey->setText(displayText(*m_drumKey, key, 0).remove(' '));
}

void TreePart::arpeggioLibraryOpen(bool open)
{
    if (auto* page = qobject_cast<PartCommonArpeggiator*>(builtPage(PageId::PartCommonArpeggiator)))
        page->showArpeggioLibraryMark(open);
}

void TreePart::waveLibraryOpen(bool open, int element)
{
    if (auto* page = qobject_cast<ElementOscillatorPitch*>(builtPage(PageId::ElementOscillatorPitch)))
        page->showWaveLibraryMark(open);
    if (auto* page = qobject_cast<ElementAll*>(builtPage(PageId::ElementAll)))
        page->showWaveLibraryMark(element, open);
}
