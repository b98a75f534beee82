/*
 * Moves the favourite marks of one voice bank between a block and the content service, where byte
 * i belongs to the voice at m_firstVoice + i. The length is checked first, then the direction
 * selects writing or reading. Either loop stops at the first real error.
 */
#include "bulk-dump-assistant/bda/bulkexecuterfavorite.h"

#include "cma/models/voice_banks.h"
#include "content_service/work.h"

namespace BDA {

// The bank fixes both the block length, one byte for each program, and the content number of its
// first voice, so it must be a valid index of voiceProgramNumberSum.
BulkExecuterFavorite::BulkExecuterFavorite(ExecuterState& state, ContSrv::Work& work, unsigned bank)
    : BulkExecuter(state, CMA::voiceProgramNumberSum[bank]), m_work(work),
      m_firstVoice(CMA::JobTools::getVoiceContentNumber(bank, 0))
{
}

BDAErr BulkExecuterFavorite::execBulkBlock(Bytes data, Direction direction)
{
    const BDAErr length = checkLength(data, "Favorite");
    if (isFailure(length))
        return length;
    return direction == Direction::Received ? execBulkBlockForBulkDump(data) : execBulkBlockForBulkReq(data);
}

BDAErr BulkExecuterFavorite::execBulkBlockForBulkDump(ConstBytes data)
{
    for (unsigned i = 0; i < data.size(); ++i) {
        // Only the last voice passes true: in a bank of 128, that is i = 127.
        const bool isLast = i + 1 == data.size();
        const auto result = m_work.setContentFavoriteFlag(ContSrv::ContType_Voice, m_firstVoice + i,
                                                          static_cast<ContSrv::_ContFavoriteFlag>(data[i]), isLast);
        // A bank may have places without a voice.
        if (result != ContSrv::ContSrvResult_Success && result != ContSrv::ContSrvResult_NothingThere) {
            here().dumpError("error : contWork->setContentFavoriteFlag() ! [ ContSrvResult = %d, contType = %d, "
                             "contNum = 0x%x ]\n",
                             result, ContSrv::ContType_Voice, m_firstVoice + i);
            return BDAErr_Error;
        }
    }
    return BDAErr_SingleBlockDone;
}

BDAErr BulkExecuterFavorite::execBulkBlockForBulkReq(Bytes data)
{
    for (unsigned i = 0; i < data.size(); ++i) {
        ContSrv::_ContentInfo voice;
        const auto result = m_work.getContentInformation(ContSrv::ContType_Voice, m_firstVoice + i, voice);
        // An empty place is no error. Its byte is still written, so the voices after it keep their
        // offsets.
        if (result != ContSrv::ContSrvResult_Success && result != ContSrv::ContSrvResult_Empty) {
            here().dumpError("error : contWork->getContentInformation() ! [ ContSrvResult = %d, contType = %d, "
                             "contNum = 0x%x ]\n",
                             result, ContSrv::ContType_Voice, m_firstVoice + i);
            return BDAErr_Error;
        }
        data[i] = voice.favoriteFlag;
    }
    return BDAErr_SingleBlockDone;
}

} // namespace BDA
