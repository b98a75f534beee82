#pragma once

#include <atomic>
#include <deque>
#include <memory>

#include <QBuffer>

#include "memapi/mem_proxy.h"

// The steps that can be undone and redone, and the step that a widget is just making.
struct UndoState {
    struct Step {
        std::unique_ptr<QBuffer> values;
        unsigned number; // grows from step to step
    };
    std::deque<Step> undo; // the newest last
    std::deque<Step> redo;
    unsigned nextNumber = 0;
    bool undoAvailable = false; // as the pages were told
    bool redoAvailable = false;

    // A widget, and the value that it was bound to.
    struct Control {
        Control() = default;
        explicit Control(const TMemProxy& proxy) : proxy(&proxy), address(proxy) {}
        bool operator==(const Control&) const = default;

        const TMemProxy* proxy = nullptr; // may be gone by now
        IMemAPI::TSingleBaseAddress address;
    };
    Control pressed;    // by a mouse button
    Control lastTurned; // by a key or the wheel

    // What is noted of a widget's values before its change. An undo, a redo or a new voice makes it worthless.
    std::atomic<unsigned> interruptions = 0;
    unsigned interruptionsNoted = 0;
    std::unique_ptr<QBuffer> snapshot;
    Control snapshotControl;

    bool isSnapshotOutdated() const { return interruptions != interruptionsNoted; }
};
