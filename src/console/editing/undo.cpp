#include <algorithm>

#include <QBuffer>
#include <QDataStream>
#include <QKeyEvent>
#include <QMouseEvent>

#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "memapi/mem_proxy.h"
#include "memapi/param_info.h"

namespace {

constexpr std::size_t maxUndoSteps = 1024;

using Record = std::unique_ptr<QBuffer>; // parameter records, one after the other

template <class Write> Record makeRecord(Write write)
{
    auto record = std::make_unique<QBuffer>();
    record->open(QIODevice::WriteOnly);
    QDataStream stream(record.get());
    write(stream);
    record->close();
    return record;
}

Record recordOf(TMemProxy& proxy)
{
    return makeRecord([&proxy](QDataStream& stream) { proxy.copyParameters(stream, 0); });
}

bool isOfArpeggio(short element)
{
    constexpr GroupName groups[] = {"kArpeggioCommonParam8", "kArpeggioCommonParam16", "kArpeggioPartParam8",
                                    "kArpeggioPartParam16"};
    return std::ranges::any_of(groups, [element](const GroupName& each) { return each.group.contains(element); });
}

std::vector<TParamInfo> readRecord(QBuffer& record)
{
    std::vector<TParamInfo> values;
    record.open(QIODevice::ReadOnly);
    QDataStream stream(&record);
    while (!stream.atEnd() && stream.status() == QDataStream::Ok)
        values.push_back(TParamInfoReader(&stream));
    record.close();
    return values;
}

} // namespace

bool EditorMemory::pushUndoBuffer(QBuffer* record, bool toUndo, bool clearRedo, int)
{
    if (!record || record->size() <= 0)
        return false;
    const std::lock_guard lock(*mutex());
    if (clearRedo)
        m_undo.redo.clear();

    UndoState::Step step{Record(record), m_undo.nextNumber++};
    const bool isNew = !toUndo || m_undo.undo.empty() || m_undo.undo.back().values->data() != record->data();
    if (!isNew) {
        step.number = m_undo.undo.back().number;
        m_undo.undo.pop_back();
    }
    auto& steps = toUndo ? m_undo.undo : m_undo.redo;
    steps.push_back(std::move(step));
    if (steps.size() > maxUndoSteps)
        steps.pop_front();
    announceUndoStatus();
    return isNew;
}

void EditorMemory::announceUndoStatus()
{
    if (!m_applicationObject)
        return;
    const bool undo = !m_undo.undo.empty();
    const bool redo = !m_undo.redo.empty();
    if (undo == m_undo.undoAvailable && redo == m_undo.redoAvailable)
        return;
    m_undo.undoAvailable = undo;
    m_undo.redoAvailable = redo;
    m_applicationObject->emitUpdateUndoRedoStatus();
}

HRESULT EditorMemory::MAPI_save4undo(TMemProxy* proxy)
{
    return proxy ? MAPI_pushUndoObject(recordOf(*proxy).release()) : E_FAIL;
}

HRESULT EditorMemory::MAPI_pushUndoObject(QBuffer* record)
{
    const bool isEmpty = !record || record->size() <= 0;
    if (isEmpty)
        delete record; // nobody else knows that it was refused
    else
        pushUndoBuffer(record, true, true, 0);
    return S_OK;
}

HRESULT EditorMemory::MAPI_flushUndoBuffers()
{
    const std::lock_guard lock(*mutex());
    m_undo.undo.clear();
    m_undo.redo.clear();
    announceUndoStatus();
    return S_OK;
}

// Drops the steps that would put values of the old sound into the one that plays now.
void EditorMemory::dropUndoSteps(const std::function<bool(const TParamInfo&)>& isReplaced, unsigned firstNumber)
{
    const std::lock_guard lock(*mutex());
    ++m_undo.interruptions;
    const auto hasReplaced = [&](const UndoState::Step& step) {
        return step.number >= firstNumber && std::ranges::any_of(readRecord(*step.values), isReplaced);
    };
    std::erase_if(m_undo.undo, hasReplaced);
    std::erase_if(m_undo.redo, hasReplaced);
    announceUndoStatus();
}

void EditorMemory::dropUndoStepsOfPart(int part)
{
    dropUndoSteps([&](const TParamInfo& value) {
        return isSoundOfPart(ValueAddress(value.element, value.parameter), value.channel, part)
               && (m_leaves.voicesBringArpeggios || !isOfArpeggio(value.element));
    });
}

// What was edited beside a library has gone with its choice.
void EditorMemory::dropUndoStepsOfChoice(const ChoiceState& choice)
{
    const auto isReplaced = [&](const TParamInfo& value) {
        if (choice.replacesVoice())
            return isOfArpeggio(value.element)
                   || isSoundOfPart(ValueAddress(value.element, value.parameter), value.channel, choice.part);
        const TMemLeaf leaf = leafFromAddress(value.element, value.parameter, value.channel);
        return assistant()->partOfVoiceModel(leaf.node) == choice.part;
    };
    dropUndoSteps(isReplaced, choice.firstNumber);
}

void EditorMemory::dropUndoStepsOf(EditedData data)
{
    dropUndoSteps([this, data](const TParamInfo& value) {
        return dataOfValue(ValueAddress(value.element, value.parameter), value.channel) == data;
    });
}

HRESULT EditorMemory::MAPI_performUndoRedo(bool undo)
{
    Record record;
    {
        const std::lock_guard lock(*mutex());
        auto& steps = undo ? m_undo.undo : m_undo.redo;
        if (!steps.empty()) {
            record = std::move(steps.back().values);
            steps.pop_back();
        }
    }
    ++m_undo.interruptions;
    if (!record)
        return E_FAIL;

    const std::vector<TParamInfo> values = readRecord(*record);
    std::vector<TParamInfo> changed; // a control may note more values than people changed with it
    Record inverse = makeRecord([&](QDataStream& stream) {
        for (const TParamInfo& value : values) {
            TParamInfo now = value;
            getParamInfo(now);
            TParamInfoWriter(now, &stream);
            if (now.variant.toString() != value.variant.toString())
                changed.push_back(value);
        }
    });
    if (inverse->size() > 0)
        pushUndoBuffer(inverse.release(), !undo, false, 0);
    for (const TParamInfo& value : values)
        setParamInfo(value);
    if (m_applicationObject && !changed.empty())
        m_applicationObject->unmarkUneditedSounds();

    QList<TSingleBaseAddress> shown;
    for (const TParamInfo& value : changed) {
        QString name;
        bool hasName = false;
        MAPI_getParamName(value.element, value.parameter, value.channel, name, hasName);
        if (hasName)
            shown.append({value.element, value.channel, value.parameter});
    }
    if (m_applicationObject && !shown.isEmpty())
        m_applicationObject->emitPerformedUndoRedo(undo, shown);
    announceUndoStatus();
    return S_OK;
}

HRESULT EditorMemory::canUndoRedo(bool undo)
{
    return (undo ? m_undo.undo : m_undo.redo).empty() ? E_FAIL : S_OK;
}

HRESULT EditorMemory::connectPerformedUndoRedo(QObject* receiver, const char* slot)
{
    const bool connected =
        m_applicationObject
        && QObject::connect(m_applicationObject, SIGNAL(performedUndoRedo(bool, QList<IMemAPI::TSingleBaseAddress>)),
                            receiver, slot);
    return connected ? S_OK : E_FAIL;
}

HRESULT EditorMemory::connectUpdateUndoRedoStatus(QObject* receiver, const char* slot)
{
    const bool connected =
        m_applicationObject && QObject::connect(m_applicationObject, SIGNAL(updateUndoRedoStatus()), receiver, slot);
    return connected ? S_OK : E_FAIL;
}

// Undo steps come by themselves: a value is noted before the user touches its widget, and becomes a step as soon as it
// is another one.

void EditorMemory::noteValuesBefore(TMemProxy& proxy)
{
    m_undo.interruptionsNoted = m_undo.interruptions;
    m_undo.snapshot = recordOf(proxy);
    m_undo.snapshotControl = UndoState::Control(proxy);
}

void EditorMemory::keepStepIfChanged(TMemProxy& proxy)
{
    const std::lock_guard lock(*mutex()); // no other voice comes in between
    // An arpeggio type may itself have chosen the new voice.
    const bool isOutdated = m_undo.isSnapshotOutdated() && !isOfArpeggio(proxy.element);
    if (!m_undo.snapshot || m_undo.snapshotControl != UndoState::Control(proxy) || isOutdated
        || recordOf(proxy)->data() == m_undo.snapshot->data())
        return;
    MAPI_pushUndoObject(m_undo.snapshot.release());
}

// They change no value, but people also press them in the middle of a drag.
static bool isModifierKey(const QEvent& event)
{
    constexpr int keys[] = {Qt::Key_Shift, Qt::Key_Control, Qt::Key_Alt, Qt::Key_AltGr, Qt::Key_Meta};
    return event.type() == QEvent::KeyPress && std::ranges::count(keys, static_cast<const QKeyEvent&>(event).key()) > 0;
}

bool EditorMemory::parameterWidgetEvent(QObject* object, QEvent* event)
{
    const QEvent::Type type = event->type();
    const bool byMouse = type == QEvent::MouseButtonPress || type == QEvent::MouseButtonDblClick
                         || type == QEvent::MouseMove || type == QEvent::MouseButtonRelease;
    if ((!byMouse && type != QEvent::KeyPress && type != QEvent::Wheel) || isModifierKey(*event))
        return false;
    auto* proxy = dynamic_cast<TMemProxy*>(object);
    if (!proxy || proxy->disabledUI())
        return false;
    return byMouse ? mouseEvent(*object, *proxy, static_cast<QMouseEvent&>(*event))
                   : keyOrWheelEvent(*object, *proxy, *event);
}

// Another part may get selected in the middle of a drag, which was not meant for that one.
bool EditorMemory::isHeldForAnother(const TMemProxy& proxy)
{
    if (m_undo.pressed.proxy != &proxy || m_undo.pressed == UndoState::Control(proxy))
        return false;
    m_undo.pressed.address = {}; // also when the first part comes back
    return true;
}

bool EditorMemory::mouseEvent(QObject& widget, TMemProxy& proxy, QMouseEvent& event)
{
    const QPointer<QObject> guard(&widget); // its own handler may delete it
    const bool resets = event.button() == Qt::LeftButton && event.modifiers().testFlag(Qt::ControlModifier)
                        && proxy.numDefaultKind() >= 1;
    bool handled = true;

    if (event.type() == QEvent::MouseMove && event.buttons() == Qt::NoButton)
        return false;
    // The second press of a double click comes without the first one where that has opened the widget.
    const bool isPress = event.type() == QEvent::MouseButtonPress || event.type() == QEvent::MouseButtonDblClick;
    if (isPress)
        m_undo.pressed = UndoState::Control(proxy);
    else if (event.type() == QEvent::MouseMove && isHeldForAnother(proxy))
        return true;
    const bool begins = isPress || (event.type() == QEvent::MouseMove && m_undo.isSnapshotOutdated());
    if (begins && proxy.isUndoEnable())
        noteValuesBefore(proxy);
    if (isPress && resets) {
        m_undo.pressed.address = {}; // or a hand that trembles would go on with a drag
        if (event.modifiers().testFlag(Qt::ShiftModifier))
            proxy.reset2AltDefaults(0);
        else
            proxy.reset2defaults(0);
    } else {
        handled = widget.event(&event);
    }
    if (guard)
        keepStepIfChanged(proxy);
    return handled;
}

bool EditorMemory::keyOrWheelEvent(QObject& widget, TMemProxy& proxy, QEvent& event)
{
    if (!proxy.isUndoEnable())
        return false;
    const QPointer<QObject> guard(&widget);
    if (const UndoState::Control turned(proxy); turned != m_undo.lastTurned || m_undo.isSnapshotOutdated()) {
        m_undo.lastTurned = turned;
        noteValuesBefore(proxy);
    }
    const bool handled = widget.event(&event);
    if (guard)
        keepStepIfChanged(proxy);
    m_applicationObject->startUndoTimer();
    return handled;
}
