#pragma once

#include <array>
#include <memory>

#include <QFrame>

#include "console/sync/start_rule.h"
#include "sync_addon/port_lists.h"

class CExpress;
class CLabelDisplay;
class COnOffButton;
class CRadioButton;
namespace Ui {
class setupUpper;
}

// The ports to the device, and what a synchronisation brings into step. A panel in the set-up window and in the
// synchronisation window.
class KV_API SetupUpper : public QFrame {
    Q_OBJECT

public:
    SetupUpper(QWidget* parent, ZebIMemAPI& memory);
    ~SetupUpper() override;

    void loadPreferences();
    bool savePreferences();                          // Opens the ports afterwards. False: that failed.
    bool isStored() const;                           // The panel shows the same as the preferences.
    bool portEnable() const { return m_portEnable; } // all ports that are needed are chosen and there
    SyncRows rows() const;

public slots:
    void showFoundDevice(); // if a port was missing and the user is not choosing others

signals:
    void updatePortEnable();
    void replacedChanged(); // What Start replaces may have changed.
    void chosen();          // The user has switched a row on or off, or changed its direction.

private:
    enum PortKind { Usb, UsbDetail, Network };
    struct RowControls {
        int preference; // The next preference is the direction.
        COnOffButton* isOn;
        CRadioButton* toComputer;
        COnOffButton* toggle;
        CRadioButton* toDevice;
        CExpress* arrow;
        CLabelDisplay* text;
    };

    PortKind portKind() const;
    bool isTouched() const; // The user has chosen other ports.
    void showPortKind(int kind);
    void updatePortType();
    void dataPortChanged();
    void showDirection(const RowControls& row);
    void loadPortPreferences(IPrefsQuery& preferences);
    void savePortPreferences(IPrefsQuery& preferences);

    ZebIMemAPI& m_memory;
    const std::unique_ptr<Ui::setupUpper> m_form;
    const std::array<RowControls, 3> m_rows; // as in SyncRows
    MidiPortList m_keyboardInput;
    DeviceList m_devices;
    MidiPortList m_deviceInput;
    MidiPortList m_channelOutput;
    MidiPortList m_deviceOutput;
    NetworkDeviceList m_networkDevices;
    MidiPortList m_networkOutput;
    int m_storedKind = Usb;
    bool m_portEnable = true;
};
