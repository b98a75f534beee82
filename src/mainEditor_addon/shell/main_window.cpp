#include "mainEditor_addon/shell/main_window.h"

#include "mainEditor_addon/keyboard_panel/Keyboard.h"
#include "mainEditor_addon/navigation/TreeAndInfo.h"

MainEditorIEditorExtensions::MainEditorIEditorExtensions(IGenericEditorPluginInterface* addOn, IClientServices* services,
                                                         QWidget* parent)
    : QFrame(parent), m_addOn(addOn), m_services(services)
{
}

MainEditorIEditorExtensions::~MainEditorIEditorExtensions() = default;

HRESULT MainEditorIEditorExtensions::SavePrivateData(QVariant&) { return S_OK; }
HRESULT MainEditorIEditorExtensions::LoadPrivateData(const QVariant&) { return S_OK; }
HRESULT MainEditorIEditorExtensions::Attach(IMemAPI*) { return S_OK; }
HRESULT MainEditorIEditorExtensions::Detach() { return S_OK; }
HRESULT MainEditorIEditorExtensions::GetAddOn(IGenericEditorPluginInterface**) { return S_OK; }
bool MainEditorIEditorExtensions::isOnline() const { return false; }
QColor MainEditorIEditorExtensions::compareColor() const { return {}; }
bool MainEditorIEditorExtensions::eventFilter(QObject*, QEvent*) { return false; }
