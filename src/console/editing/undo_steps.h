#pragma once

#include <atomic>
#include <deque>
#include <functional>
#include <memory>
#include <vector>

#include <QBuffer>

#include "com/api.h"
#include "com/fixed_types.h"
#include "console/editing/edited_data.h"

class NamedValues;
class TMemProxy;
struct TParamInfo;

// The steps that the user can undo and redo. Each is a record of values, as they were before or after a change.
class KV_API UndoSteps {
public:
    explicit UndoSteps(NamedValues& memory) : m_memory(memory) {}

    static std::unique_ptr<QBuffer> recordOf(TMemProxy& proxy); // Records the values that the widget shows.
    static std::vector<TParamInfo> valuesOf(QBuffer& record);

    HRESULT pushValuesOf(TMemProxy* proxy);
    void pushEdit(std::unique_ptr<QBuffer> record); // Adds an undo step and clears the redo steps.
    // Adds the record as a step, and owns it from then on. If an undo step equals the last one, it replaces that one,
    // and the result is false. An empty record is not added: the result is false, and the caller still owns it.
    bool push(QBuffer* record, bool toUndo, bool clearRedo);
    HRESULT perform(bool undo);
    bool areEmpty(bool undo) const { return (undo ? m_undo : m_redo).empty(); }
    void clear();

    // Drops the steps that would put values of the old sound into the one that plays now.
    void drop(const std::function<bool(const TParamInfo&)>& isReplaced, unsigned firstNumber = 0);
    void dropOfPart(int part);
    void dropOf(EditedData data); // With Multi, the steps of its voices stay.
    unsigned nextNumber() const { return m_nextNumber; }

    // Counts undo, redo and new voices. If the number has changed, values that were noted before are out of date.
    unsigned interruptions() const { return m_interruptions; }

private:
    struct Step {
        std::unique_ptr<QBuffer> values;
        unsigned number; // grows from step to step
    };

    void announceStatus();
    void tellChanged(bool undo, const std::vector<TParamInfo>& changed);

    NamedValues& m_memory;
    std::deque<Step> m_undo; // the newest last
    std::deque<Step> m_redo;
    unsigned m_nextNumber = 0;
    bool m_undoAvailable = false; // what the pages were told last
    bool m_redoAvailable = false;
    std::atomic<unsigned> m_interruptions = 0;
};
