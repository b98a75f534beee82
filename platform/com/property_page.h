#pragma once

#include "com/unknown.h"

class QWidget;

struct RECT {
    LONG left = 0;
    LONG top = 0;
    LONG right = 0;
    LONG bottom = 0;
};

struct SIZE {
    LONG cx = 0;
    LONG cy = 0;
};

// The texts are zero-terminated UTF-16 in task memory. The caller who gets them frees them.
struct PROPPAGEINFO {
    ULONG cb = 0;
    unsigned short* pszTitle = nullptr;
    SIZE size;
    unsigned short* pszDocString = nullptr;
    unsigned short* pszHelpFile = nullptr;
    DWORD dwHelpContext = 0;
};

// Identifiers in task memory.
struct CAUUID {
    ULONG cElems = 0;
    GUID* pElems = nullptr;
};

class KV_API ISpecifyPropertyPages : public IUnknown {
public:
    virtual HRESULT GetPages(CAUUID* pages) = 0;

protected:
    ~ISpecifyPropertyPages() = default;
};

// The host's side of a page. The editor's page never calls it.
class KV_API IPropertyPageSite : public IUnknown {
protected:
    ~IPropertyPageSite() = default;
};

// A component's user interface inside a window of the host.
class KV_API IPropertyPage : public IUnknown {
public:
    virtual HRESULT SetPageSite(IPropertyPageSite* site) = 0;
    virtual HRESULT Activate(QWidget* parent, const RECT* rectangle, bool modal) = 0;
    virtual HRESULT Deactivate() = 0;
    virtual HRESULT GetPageInfo(PROPPAGEINFO* info) = 0;
    virtual HRESULT SetObjects(ULONG count, IUnknown** objects) = 0;
    virtual HRESULT Show(int command) = 0; // 0 hides; 1 and 5 show
    virtual HRESULT Move(const RECT* rectangle) = 0;
    virtual HRESULT IsPageDirty() = 0;
    virtual HRESULT Apply() = 0;
    virtual HRESULT Help(const unsigned short* folder) = 0;
    virtual HRESULT TranslateAccelerator(void* message) = 0;

protected:
    ~IPropertyPage() = default;
};

inline constexpr GUID IID_ISpecifyPropertyPages{
    0xB196B28B, 0xBAB4, 0x101A, {0xB6, 0x9C, 0x00, 0xAA, 0x00, 0x34, 0x1D, 0x07}};
inline constexpr GUID IID_IPropertyPage{0xB196B28D, 0xBAB4, 0x101A, {0xB6, 0x9C, 0x00, 0xAA, 0x00, 0x34, 0x1D, 0x07}};
