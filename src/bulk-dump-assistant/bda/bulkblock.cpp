/*
 * Hands a block's address, type and index to its executer before each transfer. This must be
 * repeated for each call, because blocks can share an executer, which remembers only the last
 * setBlock.
 */
#include "bulk-dump-assistant/bda/bulkblock.h"

namespace BDA {

BDAErr BulkBlock::setBulkDumpMessage(ConstBytes data) const
{
    // A block without an executer is reported as an error, and the data are not touched.
    if (!executer) {
        here().dumpError("BulkExecuter is NULL !!!\n");
        return BDAErr_Error;
    }
    executer->setBlock(address, type, index);
    return executer->setBulkDumpMessage(data);
}

BDAErr BulkBlock::getBulkDumpMessage(std::vector<Frame>& frames) const
{
    if (!executer) {
        here().dumpError("BulkExecuter is NULL !!!\n");
        return BDAErr_Error;
    }
    executer->setBlock(address, type, index);
    return executer->getBulkDumpMessage(frames);
}

BDAErr BulkBlock::getData(Frame& data) const
{
    executer->setBlock(address, type, index);
    return executer->getData(data);
}

} // namespace BDA
