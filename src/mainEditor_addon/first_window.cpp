#include "mainEditor_addon/first_window.h"

#include <QMainWindow>
#include <QMenuBar>

#include "include/client_services.h"
#include "include/editor_interface.h"
#include "memapi/notifiers.h"

namespace {

constexpr QSize editorArea(1014, 655);
constexpr QRect belowThePicture(0, 402, 1014, 20);
constexpr QColor ink(29, 26, 22);

enum OnlineState { Offline, DeviceAnswers, Online };

} // namespace

FirstWindow::FirstWindow(IGenericEditorPluginInterface& addOn, IClientServices& services)
    : m_addOn(addOn), m_services(services), m_state(this)
{
    setFixedSize(editorArea);
    setAutoFillBackground(true);
    QPalette colors;
    colors.setBrush(QPalette::Window, QPixmap(QStringLiteral(":/img/common/cukv_startup.png")));
    colors.setColor(QPalette::WindowText, ink);
    setPalette(colors);

    QFont font(QStringLiteral("CORDA KV font 10"));
    font.setPixelSize(10);
    m_state.setFont(font);
    m_state.setAlignment(Qt::AlignCenter);
    m_state.setGeometry(belowThePicture);
    onlineChanged(Offline);
}

HRESULT FirstWindow::Attach(IMemAPI* memory)
{
    m_memory = dynamic_cast<ZebIMemAPI*>(memory);
    if (!m_memory)
        return E_FAIL;
    enableMenuBar();
    CSimpleNotifier::Create(*memory, this, "00kEditorState/kOnline", 0, SLOT(onlineChanged(int)));
    return S_OK;
}

void FirstWindow::enableMenuBar()
{
    QWidget* container = nullptr;
    m_services.GetMainWidget(&container);
    if (auto* window = container ? qobject_cast<QMainWindow*>(container->parentWidget()) : nullptr)
        window->menuBar()->setEnabled(true);
}

HRESULT FirstWindow::GetAddOn(IGenericEditorPluginInterface** addOn)
{
    *addOn = &m_addOn;
    return S_OK;
}

void FirstWindow::onlineChanged(int state)
{
    m_state.setText(state == Online          ? tr("The CORDA-UNIT KV is connected.")
                    : state == DeviceAnswers ? tr("Connecting to the CORDA-UNIT KV ...")
                                             : tr("No CORDA-UNIT KV is connected."));
    if (state != DeviceAnswers || !m_memory)
        return;
    // Nobody can be asked yet what to bring into step, so the sounds stay as they are on both sides.
    m_memory->setPreventOpenSyncDialog(false);
    m_memory->startSync(true, true);
}
