#include "mainEditor_addon/foundation/view_host.h"

#include <QCoreApplication>
#include <QMessageBox>

#include "com/system_objects.h"
#include "console/frame/application_object.h"
#include "mainEditor_addon/foundation/window_values.h"
#include "memapi/editor_interface.h"

int ViewHost::value(ValueAddress address, int channel) const
{
    return m_memory ? valueAt(*m_memory, address, channel) : 0;
}

void ViewHost::setValue(ValueAddress address, int value, int channel)
{
    if (m_memory)
        setValueAt(*m_memory, address, value, channel);
}

bool ViewHost::isOnline() const
{
    return value("kEditorState/kOnline") == Online;
}

bool ViewHost::isTransferring() const
{
    const auto* application = m_memory ? qobject_cast<ZebQObject*>(m_memory->MAPI_qself()) : nullptr;
    return application && application->isBulkTransmitting();
}

bool ViewHost::checkGuiHeadroom()
{
    constexpr int reserve = 1000;
    const SystemObjects& system = systemObjects();
    if (system.drawingObjects + reserve < system.drawingQuota && system.userObjects + reserve < system.userQuota)
        return true;
    QMessageBox::warning(this, window()->windowTitle(),
                         QCoreApplication::translate("MainEditorIEditorExtensions", // translations have the text there
                                                     "No more editor windows can be opened at this time.\n"
                                                     "Please try closing other windows, and try again."));
    return false;
}
