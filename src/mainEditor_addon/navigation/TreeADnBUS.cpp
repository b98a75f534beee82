#include "mainEditor_addon/navigation/TreeADnBUS.h"

#include "mainEditor_addon/page_base/CPartEditor.h"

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
    m_input = input;
    if (m_page)
        preparePage(*m_page);
}

void TreeADnBUS::selected(bool on)
{
    PageTree::selected(on);
    if (on)
        showPage(PageId::ADnBusEffect);
}

void TreeADnBUS::preparePage(CEditor& page)
{
    auto& partPage = *qobject_cast<CPartEditor*>(&page);
    if (!partPage.isBoundTo(m_input, 0))
        partPage.setPart(m_input);
}
