#pragma once

#include <functional>
#include <memory>

#include <QBuffer>

#include "com/api.h"
#include "memapi/mem_proxy.h"

class QMouseEvent;
class NamedValues;
class UndoSteps;

// Undo steps come by themselves: a value is noted before the user touches its widget, and becomes a step as soon as it
// is another one.
class KV_API WidgetEdits {
public:
    WidgetEdits(NamedValues& memory, UndoSteps& steps) : m_memory(memory), m_steps(steps) {}

    bool event(QObject* object, QEvent* event); // true when the event is done with

    // Turns of a key or the wheel belong to one step until somebody begins a new one, who hears of each of them.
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
    Control m_pressed;    // by a mouse button
    Control m_lastTurned; // by a key or the wheel

    std::unique_ptr<QBuffer> m_noted; // values from before the change
    Control m_notedControl;
    unsigned m_interruptionsNoted = 0;
};
