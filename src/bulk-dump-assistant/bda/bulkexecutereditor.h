#pragma once

#include "bulk-dump-assistant/bda/bulkexecuter.h"

namespace BDA {

// The names of sixteen waveforms or arpeggio types. They can be requested, but not received.
class BulkExecuterEditorBase : public BulkExecuter {
public:
    explicit BulkExecuterEditorBase(ExecuterState& state) : BulkExecuter(state, NameSum * NameSize) {}

private:
    static constexpr unsigned NameSum = 16;
    static constexpr unsigned NameSize = 28;

    BDAErr execBulkBlock(Bytes data, Direction direction) override;
    // Returns the name at a place. Places are counted over all blocks.
    virtual CMA::JOB::Result getName(unsigned place, std::string& name) = 0;
};

class BulkExecuterEditorWaveName : public BulkExecuterEditorBase {
public:
    using BulkExecuterEditorBase::BulkExecuterEditorBase;

private:
    CMA::JOB::Result getName(unsigned place, std::string& name) override
    {
        return tools().getWaveformContentName(place + 1, 1, name);
    }
};

class BulkExecuterEditorArpName : public BulkExecuterEditorBase {
public:
    using BulkExecuterEditorBase::BulkExecuterEditorBase;

private:
    CMA::JOB::Result getName(unsigned place, std::string& name) override
    {
        return tools().getArpeggioContentName(place, 1, name);
    }
};

} // namespace BDA
