#include "com/task_memory.h"
#include "transport/midi_transport.h"
#include "utilities/com_functions.h"

namespace {

const QString idMark = QStringLiteral("<;>");

TMIDIPortInfo portInfo(const QString& text)
{
    TMIDIPortInfo port;
    QString name;
    const QStringList parts = text.split(idMark, Qt::SkipEmptyParts);
    if (parts.size() >= 2) {
        port.id = guidFromUuid(QUuid(parts[1]));
        const QStringList entry = parts[0].split(';', Qt::SkipEmptyParts);
        if (entry.size() >= 2) {
            port.port = entry[0].toInt();
            name = entry[1];
        }
    }
    port.name = CreateOLEString(name);
    return port;
}

} // namespace

void TMIDITransport::MIDIPorts(IMIDIPortAccessor* accessor, bool output, TMIDIPortInfoList* list)
{
    if (list->ports || !accessor)
        return;
    list->count = 0;
    const TSystemMIDIMap& plugs = accessor->plugs(output);
    QStringList texts;
    for (auto plug = plugs.begin(); plug != plugs.end(); ++plug)
        texts += *plug + idMark + plug.key().toString();
    texts.sort();
    if (texts.isEmpty())
        return;

    list->ports = static_cast<TMIDIPortInfo*>(CoTaskMemAlloc(texts.size() * sizeof(TMIDIPortInfo)));
    if (!list->ports)
        return;
    for (const QString& text : texts)
        new (&list->ports[list->count++]) TMIDIPortInfo(portInfo(text));
}
