#pragma once

#include <array>
#include <memory>
#include <vector>

#include "bulk-dump-assistant/bda/bulkexecuter.h"

namespace ContSrv {
class Work;
}

namespace BDA {

// Has one executer for every kind of block.
class KV_API BulkExecuterCreator {
public:
    BulkExecuterCreator(ExecuterState& state, ContSrv::Work& work);

    // Null for a type that has none. Favourites have one for each voice bank of their type.
    BulkExecuter* getExecuter(BlockType type, unsigned char bank = 0) const { return m_byType[type][bank]; }

private:
    // It serves the types from first to last; of favourites, one bank.
    void add(std::unique_ptr<BulkExecuter> executer, BlockType first, BlockType last, unsigned char bank = 0);
    void add(std::unique_ptr<BulkExecuter> executer, BlockType type) { add(std::move(executer), type, type); }

    std::vector<std::unique_ptr<BulkExecuter>> m_executers;
    std::array<std::array<BulkExecuter*, 8>, BlockTypeSum> m_byType{};
};

} // namespace BDA
