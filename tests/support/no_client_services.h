#pragma once

#include "include/client_services.h"

// A host component that offers nothing. Tests derive from it and add what they need.
class NoClientServices : public IClientServices {
public:
    HRESULT GetMainWidget(QWidget**) override { return E_FAIL; }
    HRESULT GetAddOnFolder(IUnknown*, QString*) override { return E_FAIL; }
    HRESULT FindAddOn(const GUID*, IGenericEditorPluginInterface**) override { return E_FAIL; }
    HRESULT FindEditor(const GUID*, int, QWidget**) override { return E_FAIL; }
    HRESULT ReparentEditor(QWidget*, QWidget*, const QPoint&, bool) override { return E_FAIL; }
    HRESULT OpenEditor(const GUID*, int, QWidget**, const QRect*, bool) override { return E_FAIL; }
    HRESULT CloseEditor(QWidget*) override { return E_FAIL; }
    HRESULT ReopenEditors(bool) override { return E_FAIL; }
    HRESULT GetMenu(const QString&, QMenu**) override { return E_FAIL; }
    HRESULT GetMenuByKey(int, QMenu**) override { return E_FAIL; }
    HRESULT GetActiveEditor(QWidget**) override { return E_FAIL; }
    HRESULT RefreshPorts() override { return E_FAIL; }
    HRESULT CloseTopLevel() override { return E_FAIL; }
    HRESULT ShowHelp(const QString&) override { return E_FAIL; }
    HRESULT SaveWindowStates(QDataStream*) override { return E_FAIL; }
    HRESULT LoadWindowStates(QDataStream*) override { return E_FAIL; }
    CompIMPInitialise* GetMainObject() override { return nullptr; }
    HRESULT BroadcastToAddOns(int) override { return E_FAIL; }
};
