#include "sync_addon/SetupUpper.h"

#include <algorithm>

#include "console/name_map/editor_state.h"
#include "console/name_map/value_address.h"
#include "include/client_services.h"
#include "include/memory_lock.h"
#include "include/midi_port_names.h"
#include "include/preferences.h"
#include "memapi/editor_interface.h"
#include "memapi/notifiers.h"
#include "utilities/film_strip.h"
#include "utilities/fonts.h"
#include "utilities/picture.h"
#include "widgets/looks/palette.h"

#include "ui_setupUpper.h"

namespace {

constexpr ValueAddress onlineState = "kEditorState/kOnline";

std::unique_ptr<Ui::setupUpper> build(QFrame& panel)
{
    auto form = std::make_unique<Ui::setupUpper>();
    form->setupUi(&panel);
    NS_Utilities::adjustFont(&panel);
    return form;
}

// The name of a port is red while the port is not there.
bool markMissing(CVPopup& list)
{
    const bool isMissing = list.text().contains('!');
    list.setForegroundColor(isMissing ? QColor(255, 0, 0) : colour::value);
    return isMissing;
}

// The ports that lead to the device. With other ports, it may be another device.
QStringList devicePorts(IPrefsQuery& preferences)
{
    const auto stored = [&](int id) { return preferences.value(id).toString(); };
    if (preferences.value(Preference::outputPortKind).toInt() == Preference::asyncPortKind)
        return {stored(StoredPorts::asyncDevice)};
    return {stored(StoredPorts::deviceInput.id), stored(StoredPorts::deviceOutput.id)};
}

} // namespace

SetupUpper::SetupUpper(QWidget* parent, ZebIMemAPI& memory)
    : QFrame(parent), m_memory(memory), m_form(build(*this)),
      m_rows{{{Preference::syncGlobal, m_form->btnMaster, m_form->btnMasterPC, m_form->btnMasterToggle,
               m_form->btnMasterKV, m_form->labelMasterDirection, m_form->textMasterDirection},
              {Preference::syncSound, m_form->btnCurrent, m_form->btnCurrentPC, m_form->btnCurrentToggle,
               m_form->btnCurrentKV, m_form->labelCurrentDirection, m_form->textCurrentDirection},
              {Preference::syncVoices, m_form->btnVoice, m_form->btnVoicePC, m_form->btnVoiceToggle, m_form->btnVoiceKV,
               m_form->labelVoiceDirection, m_form->textVoiceDirection}}},
      m_keyboardInput(*m_form->lstKBInpPort, StoredPorts::channelInput, false, MidiPortList::AsTheyCome),
      m_devices(*m_form->lstUSBPort),
      m_deviceInput(*m_form->lstInpPort4, StoredPorts::deviceInput, false, MidiPortList::ByDevice),
      m_channelOutput(*m_form->lstOutPort1, StoredPorts::channelOutput, true, MidiPortList::ByDevice),
      m_deviceOutput(*m_form->lstOutPort4, StoredPorts::deviceOutput, true, MidiPortList::ByDevice),
      m_networkDevices(*m_form->lstAsync),
      m_networkOutput(*m_form->lstNBUSOutPort, StoredPorts::channelOutputBesideAsync, true, MidiPortList::ByNetwork)
{
    if (IClientServices* services = memory.MAPI_cs()) {
        services->RefreshPorts();
        memory.portNameManager()->refresh();
        memory.MAPI_setPortsFromPreferences();
    }

    connect(m_form->btnNBUS, &QAbstractButton::toggled, this, &SetupUpper::updatePortType);
    connect(m_form->btnUsbDetail, &QAbstractButton::toggled, this, &SetupUpper::updatePortType);
    for (const CVPopup* list : {m_form->lstKBInpPort, m_form->lstNBUSOutPort, m_form->lstAsync, m_form->lstUSBPort,
                                m_form->lstInpPort4, m_form->lstOutPort1, m_form->lstOutPort4})
        connect(list, &QAbstractSlider::valueChanged, this, &SetupUpper::dataPortChanged);
    for (const RowControls& row : m_rows) {
        connect(row.isOn, &QAbstractButton::toggled, this, [this, &row] { showDirection(row); });
        connect(row.toComputer, &QAbstractButton::toggled, this, [this, &row] { showDirection(row); });
        connect(row.toggle, &QAbstractButton::pressed, this,
                [&row] { (row.toComputer->isChecked() ? row.toDevice : row.toComputer)->click(); });
        row.toComputer->setChecked(true);
    }
    showPortKind(Usb);
    updatePortType();
    CSimpleNotifier::Create(memory, this, "00kEditorState/kOnline", 0, SLOT(showFoundDevice()));
    for (const char* state : {"00kEditorState/kOnline", "00kEditorState/kModeOnHardwareSide"}) {
        CSimpleNotifier* notifier = CSimpleNotifier::Create(memory, this, state, 0, SIGNAL(replacedChanged()));
        notifier->setAlwaysUpdate(true); // It may have changed back since the window was last updated.
    }
}

SetupUpper::~SetupUpper() = default;

SetupUpper::PortKind SetupUpper::portKind() const
{
    if (m_form->btnNBUS->isChecked())
        return Network;
    return m_form->btnUsbDetail->isChecked() ? UsbDetail : Usb;
}

void SetupUpper::showPortKind(int kind)
{
    (kind == Network ? m_form->btnNBUS : m_form->btnUSB)->setChecked(true);
    if (kind != Network)
        m_form->btnUsbDetail->setChecked(kind == UsbDetail);
}

void SetupUpper::updatePortType()
{
    const PortKind kind = portKind();
    m_form->stackPortTypeBackground->setCurrentWidget(kind == Usb         ? m_form->usbBackground
                                                      : kind == UsbDetail ? m_form->usbDetailBackground
                                                                          : m_form->nBUSBackground);
    m_form->usbDetailSwitch->setVisible(kind != Network);
    dataPortChanged();
}

void SetupUpper::dataPortChanged()
{
    bool isMissing = false;
    bool isComplete = false;
    markMissing(*m_form->lstKBInpPort);
    switch (portKind()) {
    case Network:
        markMissing(*m_form->lstNBUSOutPort);
        isComplete = !markMissing(*m_form->lstAsync) && m_form->lstAsync->value() > 0;
        break;
    case UsbDetail:
        markMissing(*m_form->lstOutPort1);
        isMissing = markMissing(*m_form->lstInpPort4);
        isMissing = markMissing(*m_form->lstOutPort4) || isMissing;
        isComplete = m_form->lstInpPort4->value() > 0 && m_form->lstOutPort4->value() > 0;
        break;
    case Usb:
        markMissing(*m_form->lstUSBPort);
        isMissing = m_form->lstUSBPort->text().startsWith("! ");
        isComplete = m_form->lstUSBPort->value() > 0;
        break;
    }
    isComplete = isComplete && !isMissing;
    m_form->lblMessage1->setVisible(isMissing);
    m_form->lblMessage2->setVisible(!isMissing && !isComplete);
    if (std::exchange(m_portEnable, isComplete) != isComplete)
        emit updatePortEnable();
}

void SetupUpper::showDirection(const RowControls& row)
{
    const bool toComputer = row.toComputer->isChecked();
    const QPixmap arrows = picture(toComputer ? QStringLiteral(":/img/setup/cukv_nsw_set_icon_l.png")
                                              : QStringLiteral(":/img/setup/cukv_nsw_set_icon_r.png"));
    row.arrow->setBackgroundPixmap(FilmStrip(arrows, 1, 2).frame(0, row.isOn->isChecked()));
    row.text->setText(toComputer ? "CORDA-UNIT KV > PC" : "PC > CORDA-UNIT KV");
    emit chosen();
}

SyncRows SetupUpper::rows() const
{
    SyncRows rows;
    for (std::size_t row = 0; row < m_rows.size(); ++row) {
        const bool toComputer = m_rows[row].toComputer->isChecked();
        rows[row] = {toComputer ? ZebEditorMidi::DeviceToPc : ZebEditorMidi::PcToDevice, m_rows[row].isOn->isChecked()};
    }
    return rows;
}

void SetupUpper::loadPreferences()
{
    if (IPrefsQuery* preferences = m_memory.MAPI_prefs()) {
        m_storedKind = preferences->value(Preference::outputPortKind).toInt();
        if (m_storedKind < Usb || m_storedKind > Network)
            return;
        showPortKind(m_storedKind);
        m_form->lstDeviceNumber->setValue(preferences->value(Preference::deviceNumber).toInt());
        for (const RowControls& row : m_rows) {
            row.isOn->setChecked(preferences->value(row.preference).toInt() != 0);
            const bool toComputer = preferences->value(row.preference + 1).toInt() != 0;
            (toComputer ? row.toComputer : row.toDevice)->setChecked(true);
        }
        m_form->btnAutoStart->setChecked(preferences->value(Preference::syncWhenFound).toInt() != 0);
        loadPortPreferences(*preferences);
    }
    dataPortChanged();
}

bool SetupUpper::isTouched() const
{
    const PortList* const lists[] = {&m_keyboardInput, &m_devices,        &m_deviceInput,  &m_channelOutput,
                                     &m_deviceOutput,  &m_networkDevices, &m_networkOutput};
    return portKind() != m_storedKind || std::ranges::any_of(lists, &PortList::isTouched);
}

void SetupUpper::showFoundDevice()
{
    IPrefsQuery* preferences = m_memory.MAPI_prefs();
    if (m_portEnable || !preferences || isTouched())
        return;
    {
        const MemoryLock lock(&m_memory);
        m_memory.portNameManager()->refresh();
        m_storedKind = preferences->value(Preference::outputPortKind).toInt();
        showPortKind(m_storedKind);
        loadPortPreferences(*preferences);
    }
    dataPortChanged();
}

void SetupUpper::loadPortPreferences(IPrefsQuery& preferences)
{
    IMidiPortNameManager& names = *m_memory.portNameManager();
    for (MidiPortList* list : {&m_keyboardInput, &m_deviceInput, &m_channelOutput, &m_deviceOutput, &m_networkOutput})
        list->load(names, preferences);
    m_devices.load(names, preferences);
    m_networkDevices.load(m_memory, preferences);
}

bool SetupUpper::savePreferences()
{
    if (IPrefsQuery* preferences = m_memory.MAPI_prefs()) {
        const QStringList portsBefore = devicePorts(*preferences);
        preferences->setValue(Preference::deviceNumber, m_form->lstDeviceNumber->value());
        for (const RowControls& row : m_rows) {
            preferences->setValue(row.preference, row.isOn->isChecked());
            preferences->setValue(row.preference + 1, row.toComputer->isChecked());
        }
        preferences->setValue(Preference::syncWhenFound, m_form->btnAutoStart->isChecked());
        savePortPreferences(*preferences);
        if (devicePorts(*preferences) != portsBefore) {
            preferences->setValue(Preference::hasStandInDevice, 1); // The new device has sounds of its own.
            m_memory.MAPI_setIndParam(onlineState.element, onlineState.parameter, 0, Offline,
                                      m_memory.MAPI_dirtyAllFlags(nullptr), IMemAPI::DefaultPostAction);
        }
    }
    return m_memory.MAPI_setPortsFromPreferences() >= S_OK;
}

bool SetupUpper::isStored() const
{
    IPrefsQuery* preferences = m_memory.MAPI_prefs();
    const auto isOn = [&](int preference) { return preferences->value(preference).toInt() != 0; };
    return preferences && !isTouched() && std::ranges::all_of(m_rows, [&](const RowControls& row) {
               return row.isOn->isChecked() == isOn(row.preference)
                      && row.toComputer->isChecked() == isOn(row.preference + 1);
           });
}

// Saves only the ports that the user chose: the editor may have found a device since the lists were filled.
void SetupUpper::savePortPreferences(IPrefsQuery& preferences)
{
    const PortKind kind = portKind();
    const bool isNewKind = std::exchange(m_storedKind, kind) != kind;
    const auto isChosen = [isNewKind](const PortList& list) { return isNewKind || list.isTouched(); };
    if (isNewKind)
        preferences.setValue(Preference::outputPortKind, kind);
    if (m_keyboardInput.isTouched())
        m_keyboardInput.save(preferences);

    if (kind == Network) {
        if (isChosen(m_networkOutput))
            m_networkOutput.save(preferences);
        if (isChosen(m_networkDevices))
            m_networkDevices.save(m_memory, preferences);
    } else if (kind == Usb) {
        if (isChosen(m_devices))
            m_devices.save(preferences);
    } else {
        for (MidiPortList* list : {&m_deviceInput, &m_channelOutput, &m_deviceOutput})
            if (isChosen(*list))
                list->save(preferences);
    }
}
