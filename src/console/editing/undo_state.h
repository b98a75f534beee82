#pragma once

#include <atomic>
#include <deque>
#include <memory>

#include <QBuffer>
#include <QPointer>

class TMemProxy;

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

    // What is noted of a widget's values before its change. An undo, a redo or a new voice makes it worthless.
    std::atomic<unsigned> interruptions = 0;
    unsigned interruptionsNoted = 0;
    QPointer<QObject> lastWidget; // that took a key or wheel event
    std::unique_ptr<QBuffer> snapshot;
    TMemProxy* snapshotProxy = nullptr;

    bool isSnapshotOutdated() const { return interruptions != interruptionsNoted; }
};
