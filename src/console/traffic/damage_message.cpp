#include "console/traffic/damage_message.h"

#include <QCoreApplication>
#include <QMessageBox>

#include "console/documents/editor_document.h"
#include "console/name_map/named_values.h"
#include "include/client_services.h"
#include "include/device_address_names.h"

DamageMessage::DamageMessage(NamedValues& memory, EditorDocument& document) : m_memory(memory), m_document(document)
{
    moveToThread(memory.editorSignals()->thread());
}

DamageMessage::~DamageMessage()
{
    delete m_box;
}

void DamageMessage::show(const ZebEditorMidi::Address& sound)
{
    const auto tr = [](const char* text) { return QCoreApplication::translate("ZebQObject", text); };
    const bool isOfPart = sound == DeviceAddress::kPartVoiceHeader.plusLow(sound.low);
    const QString name = isOfPart ? tr("The voice of part %1").arg(sound.low + 1) : tr("A sound");
    const QString text = tr("%1 arrived damaged from the device, and so it did when it was asked for again. What you "
                            "see may differ from what you hear.\n\nPlease check the cable and choose the sound again.");
    QMetaObject::invokeMethod(
        this, [this, message = text.arg(name)] { open(message); }, Qt::QueuedConnection);
}

void DamageMessage::open(const QString& text)
{
    if (m_box)
        return;
    QWidget* parent = nullptr;
    if (m_memory.MAPI_cs())
        m_memory.MAPI_cs()->GetMainWidget(&parent);
    m_box = new QMessageBox(QMessageBox::Warning, m_document.DSL_moduleName(), text, QMessageBox::Ok, parent);
    m_box->setAttribute(Qt::WA_DeleteOnClose);
    m_box->setModal(false);
    m_box->show();
}
