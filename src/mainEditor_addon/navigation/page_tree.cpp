/*
 * Builds the editor pages on demand and hands the chosen one to the window. A derived tree calls
 * showPage(), which takes the page from m_pages or makes it, binds it through preparePage(),
 * applies a waiting effect, sets the lamps and passes it on. No page can be built before
 * setMemAPI(), and until then the window is given null. A page that isn't kept leaves the map when
 * it reports that it was replaced. Compare mode is remembered in m_compare, so that pages built
 * later are covered too.
 */
#include "mainEditor_addon/navigation/page_tree.h"

#include <algorithm>

#include <QKeyEvent>
#include <QPainter>

#include "mainEditor_addon/effect_pages/EffectSuperClass.h"
#include "mainEditor_addon/foundation/view_host.h"
#include "mainEditor_addon/foundation/widget_filters.h"
#include "memapi/editor_interface.h"
#include "memapi/notifiers.h"
#include "utilities/fonts.h"
#include "utilities/picture.h"
#include "widgets/buttons/CRadioButton.h"
#include "widgets/value_fields/CNameEditor.h"

namespace {

constexpr QColor lineColor(3, 148, 208);

} // namespace

PageTree::PageTree(QWidget* parent, ViewHost& window)
    : CBgFrame(parent), m_window(window), m_selection(window.selection()),
      m_pageMenu(window.newMenu(ViewHost::MenuPlace::Page, this)),
      m_buttonMenu(window.newMenu(ViewHost::MenuPlace::NavigationButton, this))
{
    installEventFilter(window.newMenu(ViewHost::MenuPlace::Navigation, this));
    hide();
}

PageTree::~PageTree()
{
    // The map holds QPointers, so a page already deleted elsewhere reads as null, and deleting
    // null does nothing.
    for (const auto& [id, page] : m_pages)
        delete page;
}

void PageTree::setMemAPI(ZebIMemAPI& memory)
{
    m_memory = &memory;
    // The order must match CEditor::EditLamp, since updateEditFlag() turns the index into a lamp:
    // 0 is All, 1 is Global, 2 is Multi.
    for (const char* name : {"FEkEditFlag/kAll", "FEkEditFlag/kGlobal", "FEkEditFlag/kMulti"})
        m_editFlags.append(CSimpleNotifier::Create(memory, this, name, 0, SLOT(updateEditFlag())));
    updateEditFlag();
}

void PageTree::refreshPages()
{
    // Entries can be null, because page() adds one even when it can't build the page.
    for (const auto& [id, page] : m_pages)
        if (page)
            page->refresh();
}

void PageTree::offerCopying()
{
    m_window.setCopyPasteArea(ViewHost::CopyNavigationPane);
    m_window.updateMenuEnable();
}

void PageTree::selected(bool on)
{
    m_shown = on;
    setVisible(on);
}

void PageTree::selectAgain()
{
    if (!m_shown)
        return;
    m_isSelectedAgain = true;
    selected();
    m_isSelectedAgain = false;
}

void PageTree::compareMode(bool on)
{
    if (std::exchange(m_compare, on) == on)
        return;
    for (const auto& [id, page] : m_pages)
        if (page)
            page->cover(on);
}

void PageTree::voiceMode(bool)
{
    updateEditFlag();
}

void PageTree::updateEditFlag()
{
    if (!m_page)
        return;
    for (int i = 0; i < m_editFlags.size(); ++i) {
        const auto lamp = static_cast<CEditor::EditLamp>(i);
        // In voice mode the Multi lamp stays dark whatever its flag says; the other two depend on
        // their flags alone.
        const bool inMode = lamp != CEditor::EditLamp::Multi || !m_selection.voiceMode();
        m_page->showEditLamp(lamp, inMode && m_editFlags[i]->getValue() != 0);
    }
}

CEditor* PageTree::builtPage(PageId id) const
{
    const auto found = m_pages.find(id);
    return found == m_pages.end() ? nullptr : found->second.data();
}

CEditor* PageTree::page(PageId id)
{
    QPointer<CEditor>& page = m_pages[id];
    // Without memory, an attached window or headroom the entry stays null, so the next call tries
    // again.
    if (page || !m_memory || !m_window.isAttached() || !m_window.checkGuiHeadroom())
        return page;
    page = makePage(id, &m_window).release();
    if (!page->keepWhenReplaced)
        connect(page, &CEditor::replaced, this, [this, id] { discard(id); });
    NS_Utilities::adjustFont(page);
    installEventFilterRecursive(*m_pageMenu, *page);
    for (CNameEditor* name : page->findChildren<CNameEditor*>())
        name->removeEventFilter(m_pageMenu); // name fields have a menu of their own
    page->setMemAPI(m_memory);
    if (m_compare)
        page->cover(true);
    return page;
}

// Forgets the page at once, but deletes it later: one of its own controls may have chosen the next page.
void PageTree::discard(PageId id)
{
    CEditor* page = m_pages.extract(id).mapped();
    // m_page may already be the next page, which must stay.
    if (m_page == page)
        m_page = nullptr;
    page->setParent(this); // If the tree ends first, it deletes the page.
    page->deleteLater();
}

void PageTree::showPage(PageId id, const QWidget* tab, const QWidget* entry)
{
    if (!m_shown)
        return;
    m_line.clear();
    if (tab && entry) {
        // The line is an elbow from the tab's right edge to one pixel left of the entry. From
        // (100, 20) to (139, 60) the bend is at x = 119, which gives (100, 20), (119, 20), (119,
        // 60), (139, 60).
        const QPoint from = tab->mapTo(this, QPoint(tab->width(), tab->height() / 2));
        const QPoint to = entry->mapTo(this, QPoint(-1, entry->height() / 2 - 1));
        const int middle = (from.x() + to.x()) / 2;
        m_line = {from, {middle, from.y()}, {middle, to.y()}, to};
    }
    update();

    m_page = page(id);
    if (m_page)
        preparePage(*m_page);
    // This comes after preparePage(), so that the effect is chosen on a page already bound to what
    // is selected.
    selectWaitingEffect();
    updateEditFlag();
    m_window.edit(m_page, m_isSelectedAgain);
}

void PageTree::paintEvent(QPaintEvent* event)
{
    CBgFrame::paintEvent(event);
    QPainter painter(this);
    painter.setPen(lineColor);
    painter.drawPolyline(m_line);
}

void PageTree::addButton(QAbstractButton& button)
{
    button.installEventFilter(m_buttonMenu);
    button.installEventFilter(this);
    connect(&button, &QAbstractButton::pressed, this, [this, &button] { press(button); });
    // Queued, so the window slides only once control is back in the event loop and press() is
    // done.
    connect(
        &button, &QAbstractButton::pressed, &m_window, [this] { m_window.screenSlide(); }, Qt::QueuedConnection);
}

bool PageTree::eventFilter(QObject* watched, QEvent* event)
{
    if (event->type() != QEvent::KeyPress)
        return false;
    const auto& button = *static_cast<QWidget*>(watched);
    const int key = static_cast<QKeyEvent*>(event)->key();
    QWidget* next = key == Qt::Key_Left ? leftOf(button) : key == Qt::Key_Right ? rightOf(button) : nullptr;
    if (!next)
        return false;
    next->setFocus(Qt::OtherFocusReason);
    focusMoved(*next);
    // Swallows the key, so that the button doesn't act on the arrow as well.
    return true;
}

QList<CRadioButton*> PageTree::buttonsIn(const QWidget& frame)
{
    return frame.findChildren<CRadioButton*>(Qt::FindDirectChildrenOnly);
}

CRadioButton* PageTree::checkedButton(const QWidget& frame)
{
    const QList<CRadioButton*> buttons = buttonsIn(frame);
    const auto checked = std::ranges::find_if(buttons, &CRadioButton::isChecked);
    return checked == buttons.end() ? nullptr : *checked;
}

// Gives -1 when nothing is checked, since null isn't in the list. checkIn() ignores such an index,
// as value() yields null outside the list.
int PageTree::checkedIn(const QWidget& frame)
{
    return static_cast<int>(buttonsIn(frame).indexOf(checkedButton(frame)));
}

void PageTree::checkIn(const QWidget& frame, int index)
{
    if (CRadioButton* button = buttonsIn(frame).value(index))
        button->setChecked(true);
}

QPixmap PageTree::entryPicture(const char* name, bool groupChosen)
{
    return picture(groupChosen ? QString(name).replace("_off", "_on") : QString(name));
}

// A null name leaves its button's picture alone. The frame needs at least as many direct radio
// buttons as there are names.
void PageTree::setPictures(const QWidget& frame, std::span<const char* const> names, bool groupChosen)
{
    const QList<CRadioButton*> buttons = buttonsIn(frame);
    for (std::size_t i = 0; i < names.size(); ++i)
        if (names[i])
            buttons[static_cast<int>(i)]->setCombinedImage(entryPicture(names[i], groupChosen));
}

EffectSuperClass* PageTree::effectPage() const
{
    for (const auto& [id, page] : m_pages)
        if (auto* effects = qobject_cast<EffectSuperClass*>(page))
            return effects;
    return nullptr;
}

int PageTree::effectSelection() const
{
    const EffectSuperClass* page = effectPage();
    // While an effect waits, the stored number counts, even if the page exists already.
    return page && !m_effectWaits ? static_cast<int>(page->selectedEffect()) : m_effectSelection;
}

void PageTree::restoreEffectSelection(int selection)
{
    if (selection < 0 || selection > static_cast<int>(EffectSelect::Reverb))
        return;
    m_effectSelection = selection;
    m_effectWaits = true;
    if (m_shown)
        selectWaitingEffect();
}

// Selects the effect once the page is shown. Before, the page may follow another part that lacks the effect.
void PageTree::selectWaitingEffect()
{
    auto* page = qobject_cast<EffectSuperClass*>(m_page);
    // The flag is cleared only when an effect page is shown, because && stops at a null page.
    if (page && std::exchange(m_effectWaits, false))
        page->effectSelect(static_cast<EffectSelect>(m_effectSelection));
}
