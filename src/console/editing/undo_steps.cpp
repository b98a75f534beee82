/*
 * Keeps an undo and a redo stack of value records and moves steps between them. An edit goes
 * through push() onto the undo stack. perform() takes the newest step of one stack, records the
 * present values as its inverse for the other, and then writes the step's values. The stacks
 * change only under the mutex of m_memory. perform() and drop() also raise m_interruptions, by
 * which WidgetEdits sees that the values it noted are out of date.
 */
#include "console/editing/undo_steps.h"

#include <algorithm>

#include <QDataStream>

#include "console/foundation/editor_signals.h"
#include "console/name_map/named_values.h"
#include "memapi/mem_proxy.h"
#include "memapi/param_info.h"

namespace {

constexpr std::size_t maxUndoSteps = 1024;

using Record = std::unique_ptr<QBuffer>; // parameter records, one after the other

// Records live on the heap because a QBuffer, being a QObject, can't be moved. Its bytes outlast
// close(), so size() and data() work on a closed record.
template <class Write> Record makeRecord(Write write)
{
    auto record = std::make_unique<QBuffer>();
    record->open(QIODevice::WriteOnly);
    QDataStream stream(record.get());
    write(stream);
    record->close();
    return record;
}

} // namespace

std::vector<TParamInfo> UndoSteps::valuesOf(QBuffer& record)
{
    std::vector<TParamInfo> values;
    // Opening starts at the first byte again, so drop() can look into a step that stays on its
    // stack.
    record.open(QIODevice::ReadOnly);
    QDataStream stream(&record);
    while (!stream.atEnd() && stream.status() == QDataStream::Ok)
        values.push_back(TParamInfoReader(&stream));
    record.close();
    return values;
}

std::unique_ptr<QBuffer> UndoSteps::recordOf(TMemProxy& proxy)
{
    return makeRecord([&proxy](QDataStream& stream) { proxy.copyParameters(stream, 0); });
}

bool UndoSteps::push(QBuffer* record, bool toUndo, bool clearRedo)
{
    if (!record || record->size() <= 0)
        return false;
    // WidgetEdits::keepStepIfChanged() already holds this mutex when it gets here through
    // pushEdit(), so the mutex must be recursive.
    const std::lock_guard lock(*m_memory.mutex());
    if (clearRedo)
        m_redo.clear();

    Step step{Record(record), m_nextNumber++};
    // A record with the same bytes as the newest undo step takes over that step's number. If the
    // last step is 7 and this one drew 8, it is stored as 7 and 8 stays unused, so drop() judges
    // it by its first appearance.
    const bool isNew = !toUndo || m_undo.empty() || m_undo.back().values->data() != record->data();
    if (!isNew) {
        step.number = m_undo.back().number;
        m_undo.pop_back();
    }
    auto& steps = toUndo ? m_undo : m_redo;
    steps.push_back(std::move(step));
    if (steps.size() > maxUndoSteps)
        steps.pop_front();
    announceStatus();
    return isNew;
}

HRESULT UndoSteps::pushValuesOf(TMemProxy* proxy)
{
    if (!proxy)
        return E_FAIL;
    pushEdit(recordOf(*proxy));
    return S_OK;
}

void UndoSteps::pushEdit(std::unique_ptr<QBuffer> record)
{
    // The size is tested before release() because push() doesn't take ownership of an empty
    // record, which would then leak.
    if (record && record->size() > 0)
        push(record.release(), true, true);
}

void UndoSteps::announceStatus()
{
    EditorSignals* const application = m_memory.editorSignals();
    const bool undo = !m_undo.empty();
    const bool redo = !m_redo.empty();
    // Without signals the remembered flags stay unchanged, so a later call can still announce the
    // difference.
    if (!application || (undo == m_undoAvailable && redo == m_redoAvailable))
        return;
    m_undoAvailable = undo;
    m_redoAvailable = redo;
    application->emitUpdateUndoRedoStatus();
}

void UndoSteps::clear()
{
    const std::lock_guard lock(*m_memory.mutex());
    m_undo.clear();
    m_redo.clear();
    announceStatus();
}

void UndoSteps::drop(const std::function<bool(const TParamInfo&)>& isReplaced, unsigned firstNumber)
{
    const std::lock_guard lock(*m_memory.mutex());
    ++m_interruptions;
    const auto hasReplaced = [&](const Step& step) {
        // One matching value drops the whole step. Steps numbered below firstNumber stay, so an
        // earlier nextNumber() limits the drop to steps added since.
        return step.number >= firstNumber && std::ranges::any_of(valuesOf(*step.values), isReplaced);
    };
    std::erase_if(m_undo, hasReplaced);
    std::erase_if(m_redo, hasReplaced);
    announceStatus();
}

void UndoSteps::dropOfPart(int part)
{
    drop([&](const TParamInfo& value) {
        // Arpeggio values count as replaced only if voices bring their own arpeggios.
        return isSoundOfPart(m_memory, ValueAddress(value.element, value.parameter), value.channel, part)
               && (m_memory.afterChange().voicesBringArpeggios || !isOfArpeggio(value.element));
    });
}

void UndoSteps::dropOf(EditedData data)
{
    drop([this, data](const TParamInfo& value) {
        return editedData(m_memory, ValueAddress(value.element, value.parameter), value.channel) == data;
    });
}

HRESULT UndoSteps::perform(bool undo)
{
    Record record;
    {
        const std::lock_guard lock(*m_memory.mutex());
        auto& steps = undo ? m_undo : m_redo;
        if (!steps.empty()) {
            record = std::move(steps.back().values);
            steps.pop_back();
        }
    }
    ++m_interruptions;
    if (!record)
        return E_FAIL;

    const std::vector<TParamInfo> values = valuesOf(*record);
    std::vector<TParamInfo> changed; // a control may note more values than the user has changed with it
    // The inverse must be recorded before any value is set, or it would hold the new values.
    Record inverse = makeRecord([&](QDataStream& stream) {
        for (const TParamInfo& value : values) {
            TParamInfo now = value;
            m_memory.getParamInfo(now);
            TParamInfoWriter(now, &stream);
            if (now.variant.toString() != value.variant.toString())
                changed.push_back(value);
        }
    });
    // The redo steps are kept here, since this is no new edit and the user may go on redoing.
    if (inverse->size() > 0)
        push(inverse.release(), !undo, false);
    for (const TParamInfo& value : values)
        m_memory.setParamInfo(value);
    tellChanged(undo, changed);
    // push() has announced this already, unless the inverse was empty; the step taken off still
    // has to be told then.
    announceStatus();
    return S_OK;
}

// Tells only the values that the pages show.
void UndoSteps::tellChanged(bool undo, const std::vector<TParamInfo>& changed)
{
    QList<IMemAPI::TSingleBaseAddress> shown;
    for (const TParamInfo& value : changed) {
        QString name;
        bool hasName = false;
        m_memory.MAPI_getParamName(value.element, value.parameter, value.channel, name, hasName);
        if (hasName)
            shown.append({value.element, value.channel, value.parameter});
    }
    if (m_memory.editorSignals() && !shown.isEmpty())
        m_memory.editorSignals()->emitPerformedUndoRedo(undo, shown);
}
