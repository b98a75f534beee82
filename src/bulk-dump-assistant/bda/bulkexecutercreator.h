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

    // Null for a type without an executer. Favourites have one executer for each voice bank; the index is the bank.
    BulkExecuter* getExecuter(BlockType type, unsigned char index = 0) const
    {
        return type < Favorites_PresetVoices ? m_byType[type] : m_favorites[index];
    }

private:
    // The executer is for the types from first to last.
    void add(std::unique_ptr<BulkExecuter> executer, BlockType first, BlockType last);
    void add(std::unique_ptr<BulkExecuter> executer, BlockType type) { add(std::move(executer), type, type); }

    std::vector<std::unique_ptr<BulkExecuter>> m_executers;
    std::array<BulkExecuter*, BlockTypeSum> m_byType{};
    std::vector<BulkExecuter*> m_favorites;
};

} // namespace BDA
