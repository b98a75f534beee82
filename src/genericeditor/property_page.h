#pragma once

#include <functional>

#include <QPointer>

#include "app_server/foreign_window_wrapper.h"
#include "com/property_page.h"
#include "genericeditor/main_object.h"

// The editor's user interface inside a window of the host. Calls from other threads, and those that come while windows
// open, are carried out later.
class KV_API CompIPropertyPage : public ComObject<IPropertyPage, IID_IPropertyPage> {
public:
    CompIPropertyPage();

    HRESULT SetPageSite(IPropertyPageSite*) override { return S_OK; }
    HRESULT Activate(QWidget* parent, const RECT* rectangle, bool modal) override;
    HRESULT Deactivate() override;
    HRESULT GetPageInfo(PROPPAGEINFO* info) override;
    HRESULT SetObjects(ULONG count, IUnknown** objects) override;
    HRESULT Show(int command) override;
    HRESULT Move(const RECT* rectangle) override;
    HRESULT IsPageDirty() override { return S_OK; }
    HRESULT Apply() override { return S_OK; }
    HRESULT Help(const unsigned short*) override { return S_OK; }
    HRESULT TranslateAccelerator(void*) override { return E_NOTIMPL; }

private:
    ~CompIPropertyPage() override;

    bool putOff(bool isBusy, std::function<HRESULT()> call); // false: carry out the call now
    void buildUserInterface(QWidget& parent, const RECT& rectangle);
    static void removeUserInterface(CompIMPInitialise* editor, QPointer<CForeignWindowWrapper> wrapper);

    CAppServer* const m_server;
    ComPtr<CompIMPInitialise> m_editor;
    QPointer<CForeignWindowWrapper> m_wrapper;
};
