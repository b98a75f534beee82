#pragma once

#include "com/property_page.h"
#include "genericeditor/event_filter.h"
#include "genericeditor/project_stream.h"

// Tells where the editor's user interface comes from.
class CompISpecifyPropertyPages : public TearOff<ISpecifyPropertyPages> {
public:
    using TearOff::TearOff;
    HRESULT GetPages(CAUUID* pages) override;
};

class CompIMPServices : public TearOff<IMPServices> {
public:
    using TearOff::TearOff;
    HRESULT TotalRecall(bool flag, IMPClientProgressHandler* progress, ULONG number) override;
    HRESULT NumberToString(int number, unsigned short** text) override;
    HRESULT CancelRecall() override;
    HRESULT GetIconUrls(unsigned short** off, unsigned short** on) override;
    HRESULT RecallFeatureSet(ULONG* a, unsigned short** name, ULONG* b, bool* c, ULONG* d) override;
};

class CompIMPNotificationSink : public TearOff<IMPNotificationSink> {
public:
    using TearOff::TearOff;
    HRESULT OnNotify(const tagMPMSG* message) override;
};

// All that the main object offers beside itself.
struct HostTearOffs {
    explicit HostTearOffs(CompIMPInitialise& owner)
        : services(owner), eventFilter(owner), persistence(owner), sink(owner), pages(owner)
    {
    }
    void* find(const GUID& interfaceId); // null if none of these is that interface

    CompIMPServices services;
    CompIMPEventFilter eventFilter;
    CompIPersistStream persistence;
    CompIMPNotificationSink sink;
    CompISpecifyPropertyPages pages;
};
