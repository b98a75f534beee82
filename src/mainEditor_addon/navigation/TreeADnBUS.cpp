/*
 * Offers two buttons for the audio input part and shows the effect page when the tree is selected.
 */
#include "mainEditor_addon/navigation/TreeADnBUS.h"

#include "mainEditor_addon/page_base/CPartEditor.h"

#include "ui_TreeADnBUS.h"

namespace {

constexpr int nBusInput = 1; // the only one that has a page

} // namespace

TreeADnBUS::TreeADnBUS(QWidget* parent, ViewHost& window) : PageTree(parent, window)
{
    m_effectSelection = 2;
    Ui::TreeADnBUS form;
    form.setupUi(this);
    addButton(*form.selectADnBUS);
    addButton(*form.selectADnBUSEffect);
}

void TreeADnBUS::selected(bool on)
{
    PageTree::selected(on);
    if (on)
        showPage(PageId::ADnBusEffect);
}

void TreeADnBUS::preparePage(CEditor& page)
{
    auto* inputPage = qobject_cast<CPartEditor*>(&page);
    // A page already bound to the input is left alone, and the cast gives null for pages that take
    // no part.
    if (inputPage && !inputPage->isBoundTo(nBusInput, 0))
        inputPage->setPart(nBusInput);
}
