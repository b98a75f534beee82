#pragma once

#include <QPoint>
#include <QString>

#include "com/unknown.h"

class CompIMPInitialise;
class IGenericEditorPluginInterface;
class QDataStream;
class QMenu;
class QRect;
class QWidget;

inline constexpr char editorManual[] = "RW_UNITKV"; // for ShowHelp()

// What the host component offers to the add-ons and the framework: editor windows, menus, help.
class KV_API IClientServices {
public:
    virtual HRESULT GetMainWidget(QWidget** widget) = 0;
    virtual HRESULT GetAddOnFolder(IUnknown* addOn, QString* folder) = 0;
    virtual HRESULT FindAddOn(const GUID* editorClass, IGenericEditorPluginInterface** addOn) = 0;
    virtual HRESULT FindEditor(const GUID* editorClass, int instance, QWidget** window) = 0;
    virtual HRESULT ReparentEditor(QWidget* window, QWidget* parent, const QPoint& position, bool show) = 0;
    virtual HRESULT OpenEditor(const GUID* editorClass, int index, QWidget** window, const QRect* geometry,
                               bool show) = 0;
    virtual HRESULT CloseEditor(QWidget* window) = 0; // null closes all
    virtual HRESULT ReopenEditors(bool fromBuffer) = 0;
    virtual HRESULT GetMenu(const QString& title, QMenu** menu) = 0; // creates a missing menu
    virtual HRESULT GetMenuByKey(int key, QMenu** menu) = 0;
    virtual HRESULT GetActiveEditor(QWidget** window) = 0;
    virtual HRESULT RefreshPorts() = 0;
    virtual HRESULT CloseTopLevel() = 0;
    virtual HRESULT ShowHelp(const QString& name) = 0;
    virtual HRESULT SaveWindowStates(QDataStream* stream) = 0; // S_FALSE while windows are still being opened
    virtual HRESULT LoadWindowStates(QDataStream* stream) = 0;
    virtual CompIMPInitialise* GetMainObject() = 0;
    virtual HRESULT BroadcastToAddOns(int code) = 0;

protected:
    ~IClientServices() = default;
};

inline constexpr GUID IID_IClientServices{0xC7A6B8F4, 0x3E0D, 0x4C52, {0x9B, 0x1E, 0x52, 0x6D, 0x0F, 0x83, 0xA4, 0x71}};
