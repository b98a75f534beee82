#include "mainEditor_addon/page_base/undo_step.h"

#include <QBuffer>
#include <QDataStream>

#include "memapi/editor_interface.h"
#include "memapi/param_info.h"

void pushUndoStep(ZebIMemAPI& memory, const QList<PartValue>& values)
{
    auto* step = new QBuffer; // the memory keeps it
    step->open(QIODevice::WriteOnly);
    QDataStream stream(step);
    for (const auto& [address, part] : values) {
        TParamInfo record;
        record.element = address.element;
        record.channel = static_cast<short>(part);
        record.parameter = address.parameter;
        memory.getParamInfo(record);
        TParamInfoWriter(record, &stream);
    }
    step->close();
    memory.MAPI_pushUndoObject(step);
}
