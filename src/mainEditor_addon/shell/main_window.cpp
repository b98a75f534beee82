#include "mainEditor_addon/shell/main_window.h"

#include <QClipboard>
#include <QGuiApplication>
#include <QShowEvent>

#include "app_server/foreign_window_wrapper.h"
#include "console/name_map/editor_state.h"
#include "mainEditor_addon/foundation/window_values.h"
#include "mainEditor_addon/keyboard_panel/Keyboard.h"
#include "mainEditor_addon/navigation/TreeAndInfo.h"
#include "mainEditor_addon/page_base/CEditor.h"
#include "mainEditor_addon/shell/help_key.h"
#include "mainEditor_addon/shell/mode_sync.h"
#include "memapi/editor_interface.h"
#include "memapi/notifiers.h"
#include "utilities/fonts.h"
#include "widgets/buttons/COnOffButton.h"

namespace {

constexpr QSize windowSize(1014, 655);
constexpr QPoint switchPlace(0, 3);
constexpr QPoint keyboardPlace(0, 546);
constexpr QColor panel(238, 234, 225); // the colour of all pictures behind the controls, so that no seams show
constexpr int syncDialogPause = 15000;

using Window = MainEditorIEditorExtensions;

struct Shortcut {
    const char* keys;
    void (Window::*slot)();
};
constexpr Shortcut shortcuts[] = {
    {"Ctrl+Up", &Window::partUp},       {"Ctrl+Down", &Window::partDown},  {"Ctrl+Left", &Window::editMode},
    {"Ctrl+Right", &Window::mixerMode}, {"Ctrl+L", &Window::voiceLibrary}, {"Escape", &Window::cancel},
};
constexpr int elementCount = 8;

struct Connection {
    const char* signal;
    const char* slot;
};
const Connection frameworkSignals[] = {
    {SIGNAL(disableMenuBar()), SLOT(updateMenuEnable())},
    {SIGNAL(enableMenuBar()), SLOT(updateMenuEnable())},
    {SIGNAL(selfCompare(bool)), SLOT(selfCompare(bool))},
    {SIGNAL(selfAudition(bool)), SLOT(selfAudition(bool))},
    {SIGNAL(selfJob(bool)), SLOT(selfJob(bool))},
    {SIGNAL(cancelCompare()), SLOT(cancelCompare())},
    {SIGNAL(cancelLibrary()), SLOT(cancelLibrary())},
    {SIGNAL(voiceChanged(int)), SLOT(abortVoiceCompare(int))},
    {SIGNAL(bulkEnd(bool)), SLOT(waitBulk())},
    {SIGNAL(waitBulk(bool)), SLOT(waitBulk(bool))},
    {SIGNAL(bulkEnd(bool)), SLOT(refresh())},
    {SIGNAL(showInformation(TMemProxy*)), SLOT(showInfoParam(TMemProxy*))},
    {SIGNAL(hideInformation(TMemProxy*)), SLOT(hideInfo())},
    {SIGNAL(modeChanging(bool)), SLOT(modeChanging(bool))},
    {SIGNAL(noteAllOff()), SLOT(allNoteOff())},
};

struct Watched {
    const char* name;
    const char* slot;
};
const Watched watchedValues[] = {
    {"00kEditFlag/kAll", SLOT(updateMenuEnable())},
    {"00kEditorState/kOnline", SLOT(updateOnline())},
    {"00kPartSoloParam8/kCurrentSelectPart", SLOT(updateSelectPart())},
};
constexpr const char* watchedValuesOfCurrentPart[] = {"FEkVoiceCommon/kType", "FEkMultiPartVoice/kBankSelectMsb",
                                                      "FEkMultiPartVoice/kBankSelectLsb"};

QAction* addShortcut(QWidget& window, const QString& keys)
{
    auto* action = new QAction(&window);
    action->setShortcut(keys);
    window.addAction(action);
    return action;
}

} // namespace

// The trees of the navigation pane call the window while it is built. So all its fields have their values before.
MainEditorIEditorExtensions::MainEditorIEditorExtensions(IGenericEditorPluginInterface* addOn,
                                                         IClientServices* services, QWidget* parent)
    : ViewHost(services, parent), m_addOn(addOn)
{
    setFixedSize(windowSize);
    setAutoFillBackground(true);
    QPalette colors;
    colors.setColor(QPalette::Window, panel);
    setPalette(colors);
    m_views.modeSync = new ModeSync(*this);
    m_views.modeSync->move(switchPlace);
    m_views.navigation = new TreeAndInfo(&m_areas.navigationFrame(), m_selection, *this);
    m_information.setDisplay(m_views.navigation->information());
    m_views.keyboard = new Keyboard(this, m_selection, this);
    m_views.keyboard->move(keyboardPlace);
    NS_Utilities::adjustFont(this);
    installEventFilter(newMenu(MenuPlace::Window, this));

    m_syncDialogTimer.setObjectName("syncDialogTimer");
    m_syncDialogTimer.setInterval(syncDialogPause);
    m_syncDialogTimer.setSingleShot(true);
    connect(&m_syncDialogTimer, &QTimer::timeout, this, &MainEditorIEditorExtensions::endSyncPause);
    connect(&m_selection, &Selection::partChanged, this, &MainEditorIEditorExtensions::followPart);
    connect(QGuiApplication::clipboard(), &QClipboard::dataChanged, this, [this] { updateMenuEnable(); });
    connect(&m_views.navigation->editSwitch(), &QAbstractButton::toggled, this, [this](bool on) { screenSlide(on); });
    for (const auto& [keys, slot] : shortcuts)
        connect(addShortcut(*this, keys), &QAction::triggered, this, slot);
    for (int element = 1; element <= elementCount; ++element)
        connect(addShortcut(*this, QStringLiteral("Ctrl+%1").arg(element)), &QAction::triggered, this,
                [this, element] { switchElement(element); });
    if (services)
        new HelpKey(*services, this);
    m_areas.settle();
}

// Hides the window first, which ends a compare: else the sound from before the edits would stay. Deletes the views
// here, since they still call the window while they end.
MainEditorIEditorExtensions::~MainEditorIEditorExtensions()
{
    hide();
    if (m_memory)
        disconnect(m_memory->MAPI_qself(), nullptr, this, nullptr);
    delete m_libraries.current();
    delete m_views.navigation; // with all pages
    delete m_views.keyboard;
    qDeleteAll(m_views.mixers);
    delete m_views.modeSync;
}

HRESULT MainEditorIEditorExtensions::Attach(IMemAPI* memory)
{
    auto* editor = dynamic_cast<ZebIMemAPI*>(memory);
    if (!editor)
        return E_FAIL;
    if (m_memory)
        return editor == m_memory ? S_OK : E_FAIL;
    m_memory = editor;
    m_memory->resetMenuBar();
    m_selection.setMemAPI(*m_memory);
    m_information.setMemAPI(*m_memory);
    m_noteLamps.setMemAPI(*m_memory);

    m_views.modeSync->attach(*m_memory);
    for (Mixer* mixer : m_views.mixers)
        mixer->attach(*m_memory);
    m_views.navigation->setMemAPI(*m_memory);
    m_views.keyboard->setMemAPI(*m_memory);
    m_attached = true;

    selectMultiPart(value("kPartSoloParam8/kCurrentSelectPart"), true);
    connectFramework();
    return S_OK;
}

void MainEditorIEditorExtensions::connectFramework()
{
    for (const auto& [signal, slot] : frameworkSignals)
        m_memory->MAPI_signalSlot(signal, this, slot, true);
    m_memory->MAPI_signalSlot(SIGNAL(syncOffered()), &m_syncDialogTimer, SLOT(stop()), true);
    m_memory->connectPerformedUndoRedo(this, SLOT(performUndoRedo(bool, QList<IMemAPI::TSingleBaseAddress>)));
    m_memory->connectUpdateUndoRedoStatus(this, SLOT(updateMenuEnable()));

    m_mode = CSimpleNotifier::Create(*m_memory, this, QStringLiteral("00kEditorState/kMode"), 0, SLOT(updateMode()));
    updateMode();
    showModeInMenu(); // the last window may have left the menu in the other mode
    for (const auto& [name, slot] : watchedValues)
        CSimpleNotifier::Create(*m_memory, this, name, 0, slot);
    for (int part = 0; part < partCount; ++part)
        CSimpleNotifier::Create(*m_memory, this, QStringLiteral("FEkEditFlag/kVoice"), part, SLOT(updateMenuEnable()));
    for (const char* name : watchedValuesOfCurrentPart)
        CSimpleNotifier::Create(*m_memory, this, name, -1, SLOT(updateVoiceType()), new CSimpleNotifier(&m_partValues));
    followPart(m_selection.partInMode());
}

HRESULT MainEditorIEditorExtensions::Detach()
{
    return E_NOTIMPL;
}

HRESULT MainEditorIEditorExtensions::GetAddOn(IGenericEditorPluginInterface** addOn)
{
    if (!addOn)
        return E_FAIL;
    *addOn = m_addOn;
    return m_addOn ? S_OK : E_FAIL;
}

// Lets a synchronisation begin with a device that was there before the program. An earlier offer stops the timer.
void MainEditorIEditorExtensions::endSyncPause()
{
    m_memory->allowSync(ZebIMemAPI::SyncWish::DeviceOfStart);
}

void MainEditorIEditorExtensions::showEvent(QShowEvent* event)
{
    QFrame::showEvent(event);
    if (event->spontaneous())
        return;
    m_areas.arrange();
    updateMenuEnable();
    m_comparison.showInMenu();
    if (m_memory) {
        m_memory->requestHardwareMode();
        m_syncDialogTimer.start();
    }
    const QWidget* windows = container();
    if (auto* host = windows ? dynamic_cast<CForeignWindowWrapper*>(windows->parentWidget()) : nullptr)
        host->activateMDI(true);
}

void MainEditorIEditorExtensions::hideEvent(QHideEvent* event)
{
    QFrame::hideEvent(event);
    if (event->spontaneous())
        return; // the window is only minimised
    cancelCompare();
    screenShift(false, AreaLibrary);
    selfCompare(false);
    selfAudition(false);
    removeOverlays();
    m_syncDialogTimer.stop();
    if (m_memory)
        m_memory->setPreventOpenSyncDialog(true);
}
