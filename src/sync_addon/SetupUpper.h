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

// How the editor reaches the device, and what a synchronisation brings into step. A panel in the set-up window and in
// the synchronisation window.
class KV_API SetupUpper : public QFrame {
    Q_OBJECT

public:
    SetupUpper(QWidget* parent, ZebIMemAPI& memory);
    ~SetupUpper() override;

    void loadPreferences();
    bool savePreferences();                          // and opens the ports; false when that failed
    bool isStored() const;                           // nothing else has been chosen since
    bool portEnable() const { return m_portEnable; } // all ports that are needed are chosen and there
    SyncRows rows() const;

public slots:
    void showFoundDevice(); // where a port was missing, unless people are choosing others

signals:
    void updatePortEnable();
    void replacedChanged(); // what Start replaces may be something else
    void chosen();          // another one of the things to bring into step, or their direction

private:
    enum PortKind { Usb, UsbDetail, Network };
    struct RowControls {
        int preference; // its direction stands behind it
        COnOffButton* isOn;
        CRadioButton* toComputer;
        COnOffButton* toggle;
        CRadioButton* toDevice;
        CExpress* arrow;
        CLabelDisplay* text;
    };

    PortKind portKind() const;
    bool isTouched() const; // the ports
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
