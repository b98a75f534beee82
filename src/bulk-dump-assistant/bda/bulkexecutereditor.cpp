/*
 * Answers a request for names with sixteen fields of fixed size and refuses any other direction.
 * The low address byte selects the group: with low = 2, the places are 32 to 47.
 */
#include "bulk-dump-assistant/bda/bulkexecutereditor.h"

#include <algorithm>

namespace BDA {

BDAErr BulkExecuterEditorBase::execBulkBlock(Bytes data, Direction direction)
{
    const BDAErr length = checkLength(data, "Editor Name");
    if (isFailure(length))
        return length;
    if (direction != Direction::Sending) {
        here().dumpError("Editor name bulk is request only !!!\n");
        return BDAErr_Error;
    }
    for (unsigned i = 0; i < NameSum; ++i) {
        std::string name;
        if (getName(NameSum * getAddress().low + i, name) != CMA::JOB::Success) {
            here().dumpError("Name getting error !!!\n");
            return BDAErr_Error;
        }
        if (name.size() > NameSize) {
            here().dumpError("Name is too long !!!\n");
            return BDAErr_Error;
        }
        // The length check above keeps a name inside its field. A shorter one leaves the rest as
        // it was.
        std::ranges::copy(name, data.begin() + NameSize * i);
    }
    return BDAErr_SingleBlockDone;
}

} // namespace BDA
