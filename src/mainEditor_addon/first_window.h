#pragma once

#include <QLabel>

#include "include/add_on.h"

class IClientServices;
class ZebIMemAPI;

// Stands where the pages will be. It tells whether the device is connected, and brings the editor online.
class FirstWindow : public QWidget, public IEditorExtensions {
    Q_OBJECT
    Q_INTERFACES(IEditorExtensions)

public:
    FirstWindow(IGenericEditorPluginInterface& addOn, IClientServices& services);

    HRESULT Attach(IMemAPI* memory) override;
    HRESULT Detach() override { return S_OK; }
    HRESULT GetAddOn(IGenericEditorPluginInterface** addOn) override;
    HRESULT SavePrivateData(QVariant&) override { return S_OK; }
    HRESULT LoadPrivateData(const QVariant&) override { return S_OK; }

private slots:
    void onlineChanged(int state);

private:
    void enableMenuBar();

    IGenericEditorPluginInterface& m_addOn;
    IClientServices& m_services;
    ZebIMemAPI* m_memory = nullptr;
    QLabel m_state;
};
