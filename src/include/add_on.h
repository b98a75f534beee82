#pragma once

#include <memory>

#include <QKeySequence>
#include <QString>
#include <QVariant>

#include "com/unknown.h"

class IClientServices;
class IGenericEditorPluginInterface;
class IMemAPI;
class QWidget;

// One editor window or menu command of an add-on. The add-on makes it, and takes it back through
// FreeDescriptor.
struct TEditorDescriptor {
    enum Flag : Q_UINT16 {
        SingleInstance = 0x01,
        SeparatorBefore = 0x02,
        Action = 0x08,     // a command: Attach() of its window carries it out, and the window is deleted unseen
        NoLocking = 0x10,  // a plain command: neither busy cursor nor lock
        KeepAction = 0x20, // with Action: the caller gets the window
        OpenAtStart = 0x40,
        StayOnTop = 0x80,
        KeepWhenClosed = 0x100,
        CloseOthers = 0x200, // the add-on's other windows go first
    };

    GUID editorClass;
    IGenericEditorPluginInterface* owner = nullptr; // null: the add-on that lists it
    int windowTag = 0;
    std::unique_ptr<QString> title;
    std::unique_ptr<QKeySequence> shortcut;
    std::unique_ptr<QString> menuPath; // menu names from the menu bar down, joined by "[/]"
    Q_UINT16 menuGroup = 2100;
    Q_UINT16 menuOrder = 2100;
    Q_UINT16 flags = SingleInstance;
    char command[9] = {};
    int gdiObjects = 100; // estimates
    int userObjects = 100;
    bool warnWithoutRoom = true;
    int windowControlValue = 0;
    int instance = 0;
    int menuKey = -1;
    int menuItemId = -1;
};

// An add-on of the editor, made by the function "zeb_factory" that its library exports. Items are
// counted from 1; "result" may be null.
class KV_API IGenericEditorPluginInterface : public IUnknown {
public:
    virtual HRESULT Initialise(IMemAPI* memApi, IClientServices* services) = 0;
    virtual HRESULT Reserved1() = 0;
    virtual HRESULT Notify(int code) = 0;
    virtual int GetDescriptorCount(HRESULT* result) = 0;
    virtual TEditorDescriptor* GetDescriptor(int item, HRESULT* result) = 0;
    virtual TEditorDescriptor* GetMenuDescriptor(int item, HRESULT* result) = 0;
    virtual HRESULT FreeDescriptor(TEditorDescriptor* descriptor) = 0;
    virtual QWidget* CreateEditor(int item, HRESULT* result) = 0;
    virtual class IEditorExtensions* GetEditorExtensions(QWidget* window, HRESULT* result) = 0;
    virtual HRESULT EditorOpened(QWidget* window, int tag) = 0;
    virtual HRESULT Broadcast(int code) = 0;

protected:
    virtual ~IGenericEditorPluginInterface() = default;
};

inline constexpr GUID IID_IGenericEditorPluginInterface{
    0x6E5CB24E, 0xA0BB, 0x400D, {0x9B, 0x75, 0x04, 0x23, 0x34, 0xA0, 0xC7, 0x6A}};

// A window whose state belongs to the project.
class KV_API IPersistPrivateData {
public:
    virtual HRESULT SavePrivateData(QVariant& data) = 0;
    virtual HRESULT LoadPrivateData(const QVariant& data) = 0;

protected:
    ~IPersistPrivateData() = default;
};

// An editor window. Found among widgets with qobject_cast.
class KV_API IEditorExtensions : public IPersistPrivateData {
public:
    virtual HRESULT Attach(IMemAPI* memApi) = 0;
    virtual HRESULT Detach() = 0;
    virtual HRESULT GetAddOn(IGenericEditorPluginInterface** addOn) = 0; // A failure: the project drops the window.

protected:
    ~IEditorExtensions() = default;
};

Q_DECLARE_INTERFACE(IEditorExtensions, "IEditorExtensions")
