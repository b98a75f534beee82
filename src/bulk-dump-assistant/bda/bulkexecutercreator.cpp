#include "bulk-dump-assistant/bda/bulkexecutercreator.h"

namespace BDA {

BulkExecuterCreator::BulkExecuterCreator(ExecuterState&, ContSrv::Work&) {}

void BulkExecuterCreator::add(std::unique_ptr<BulkExecuter> executer, BlockType first, BlockType last,
                              unsigned char bank)
{
    for (int type = first; type <= last; ++type)
        m_byType[type][bank] = executer.get();
    m_executers.push_back(std::move(executer));
}

} // namespace BDA
