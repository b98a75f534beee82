#pragma once

#include <deque>
#include <memory>

#include <QBuffer>
#include <QPointer>

class TMemProxy;

// The steps that can be undone and redone, and the step that a widget is just making.
struct UndoState {
    std::deque<std::unique_ptr<QBuffer>> undo; // the newest last
    std::deque<std::unique_ptr<QBuffer>> redo;
    bool undoAvailable = false; // as the pages were told
    bool redoAvailable = false;
    bool performed = false; // an undo or redo has run since the last mouse press

    QPointer<QObject> lastWidget;      // that took a key or wheel event
    std::unique_ptr<QBuffer> snapshot; // of a widget's values before its change
    TMemProxy* snapshotProxy = nullptr;
};
