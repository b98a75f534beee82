/*
 * Writes the present records of some values, one after the other, into a buffer that the memory
 * takes as an undo step.
 */
#include "mainEditor_addon/page_base/undo_step.h"

#include <QBuffer>
#include <QDataStream>

#include "memapi/editor_interface.h"
#include "memapi/param_info.h"

std::unique_ptr<QBuffer> undoStep(ZebIMemAPI& memory, const QList<PartValue>& values)
{
    auto step = std::make_unique<QBuffer>();
    step->open(QIODevice::WriteOnly);
    QDataStream stream(step.get());
    for (const auto& [address, part] : values) {
        TParamInfo record;
        record.element = address.element;
        record.channel = static_cast<short>(part);
        record.parameter = address.parameter;
        // Element, channel and parameter must be set before this call, since they say which value
        // is meant.
        memory.getParamInfo(record);
        TParamInfoWriter(record, &stream);
    }
    step->close();
    return step;
}

void pushUndoStep(ZebIMemAPI& memory, const QList<PartValue>& values)
{
    // release() gives up the ownership, so the buffer is not deleted at the end of this line.
    memory.MAPI_pushUndoObject(undoStep(memory, values).release()); // the memory keeps it
}
