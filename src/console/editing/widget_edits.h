#pragma once

#include <functional>
#include <memory>

#include <QBuffer>

#include "com/api.h"
#include "memapi/mem_proxy.h"

class QMouseEvent;
class NamedValues;
class UndoSteps;

// Makes the undo steps of widgets: notes a widget's values before an event reaches it, and adds them as a step if the
// event has changed them.
class KV_API WidgetEdits {
public:
    WidgetEdits(NamedValues& memory, UndoSteps& steps) : m_memory(memory), m_steps(steps) {}

    bool event(QObject* object, QEvent* event); // True: the event was handled here.

    // Key and wheel events of a widget form one step until beginNewStep(). turned() is called for each of them, so that
    // a timer can begin the new step.
    void beginNewStep() { m_lastTurned = {}; }
    std::function<void()> turned = [] {};

private:
    // A widget, and the value that it was bound to.
    struct Control {
        Control() = default;
        explicit Control(const TMemProxy& proxy) : proxy(&proxy), address(proxy) {}
        bool operator==(const Control&) const = default;

        const TMemProxy* proxy = nullptr; // may be gone by now
        IMemAPI::TSingleBaseAddress address;
    };

    bool mouseEvent(QObject& widget, TMemProxy& proxy, QMouseEvent& event);
    bool keyOrWheelEvent(QObject& widget, TMemProxy& proxy, QEvent& event);
    bool dropDragOfAnother(const TMemProxy& proxy);
    void noteValuesBefore(TMemProxy& proxy);
    bool areNotedOutdated() const;
    void keepStepIfChanged(TMemProxy& proxy);

    NamedValues& m_memory;
    UndoSteps& m_steps;
    Control m_pressed;    // the last one that was pressed with the mouse
    Control m_lastTurned; // the last one that was turned with a key or the wheel

    std::unique_ptr<QBuffer> m_noted; // values from before the change
    Control m_notedControl;
    unsigned m_interruptionsNoted = 0;
};
