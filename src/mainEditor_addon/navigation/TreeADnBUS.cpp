#include "mainEditor_addon/navigation/TreeADnBUS.h"

#include "mainEditor_addon/page_base/CPartEditor.h"
#include "mainEditor_addon/shell/selection.h"

#include "ui_TreeADnBUS.h"

TreeADnBUS::TreeADnBUS(QWidget* parent, MainEditorIEditorExtensions& window) : PageTree(parent, window)
{
    m_effectSelection = 2;
    Ui::TreeADnBUS form;
    form.setupUi(this);
    addButton(*form.selectADnBUS);
    addButton(*form.selectADnBUSEffect);
}

void TreeADnBUS::setPart(int input)
{
    auto* page = qobject_cast<CPartEditor*>(m_page);
    if (page && !page->isBoundTo(input, 0))
        page->setPart(input);
}

void TreeADnBUS::selected(bool on)
{
    PageTree::selected(on);
    if (on)
        showPage(PageId::ADnBusEffect);
}

void TreeADnBUS::preparePage(CEditor&)
{
    setPart(m_selection.currentAudioInput() + 1);
}
