/*
 * Holds what the executers have in common: building the frame of a bulk dump, passing received
 * data on, choosing the models and checking lengths. Both directions end in execBulkBlock, which
 * derived classes override. setBlock must come first, because the address goes into the frame and
 * tells the executer which block is meant.
 */
#include "bulk-dump-assistant/bda/bulkexecuter.h"

namespace BDA {

void BulkExecuter::setBlock(const Address& address, BlockType type, unsigned char index)
{
    m_address = address;
    m_type = type;
    m_index = index;
}

BDAErr BulkExecuter::getBulkDumpMessage(std::vector<Frame>& frames)
{
    // Old frames are dropped even if building fails; one frame then remains, so callers must look
    // at the result.
    frames.assign(1, {});
    return getBulkDumpMessageImplement(frames.front());
}

BDAErr BulkExecuter::getData(Frame& data)
{
    // The zeros matter: execBulkBlock may leave out bytes that it has no value for.
    data.assign(m_dataSize, 0);
    return execBulkBlock(data, Direction::Sending);
}

BDAErr BulkExecuter::getBulkDumpMessageImplement(Frame& frame)
{
    UDebug::dumpDummy("Data Size = %02x\n", m_dataSize);
    Frame data;
    BDAErr result = getData(data);
    if (isFailure(result)) {
        here().dumpError("Bulk create Error !!!\n");
        return result;
    }
    // The data are built first, so a block that can't be read leaves the frame empty.
    result |= appendMessageHeader(frame, m_dataSize);
    if (isFailure(result))
        return result;
    frame.insert(frame.end(), data.begin(), data.end());
    appendMessageFooter(frame);
    return BDAErr_OK;
}

BDAErr BulkExecuter::setBulkDumpMessage(ConstBytes data)
{
    // execBulkBlock takes writable bytes for both directions, so the received ones are copied.
    Frame block(data.begin(), data.end());
    return execBulkBlock(block, Direction::Received);
}

// An executer that doesn't override this fails in both directions.
BDAErr BulkExecuter::execBulkBlock(Bytes, Direction)
{
    return BDAErr_Error;
}

CMA::MultiParameterModel* BulkExecuter::getMultiModel()
{
    // The live model or the one of the open transfer, as the last header has chosen.
    return m_state.isServerModelTarget ? &tools().getMultiModel()
                                       : tools().getTemporaryMultiModel(m_state.temporaryModel.get());
}

CMA::ArpeggioParameterModel* BulkExecuter::getArpeggioModel()
{
    return m_state.isServerModelTarget ? &tools().getArpeggioModel()
                                       : tools().getTemporaryArpeggioModel(m_state.temporaryModel.get());
}

CMA::VoiceParameterModel* BulkExecuter::getVoiceModel()
{
    const unsigned char part = m_state.targetPart;
    return m_state.isServerModelTarget ? &tools().getVoiceModel(part)
                                       : tools().getTemporaryVoiceModel(m_state.temporaryModel.get(), part);
}

BDAErr BulkExecuter::checkBlock(bool hasModel, Bytes data, const char* name, std::source_location place) const
{
    // The caller's place is passed on, so that the debug text names the executer and not this
    // helper.
    if (hasModel)
        return checkLength(data, name, place);
    here(place).dumpError("Temporary Model is NULL !!!\n");
    return BDAErr_Error;
}

BDAErr BulkExecuter::checkLength(Bytes data, const char* name, std::source_location place) const
{
    // Longer data are refused as well as shorter ones: a block of 20 bytes accepts neither 19 nor
    // 21.
    if (data.size() == m_dataSize)
        return BDAErr_OK;
    here(place).dumpError("Wrong data length. (%s): Correct = [%02x], Data = [%02x]\n", name, m_dataSize,
                          static_cast<unsigned>(data.size()));
    return BDAErr_InvalidLength;
}

BDAErr BulkExecuter::appendMessageHeader(Frame& frame, unsigned dataSize, const Address& address)
{
    const auto deviceNumber = getSentDeviceNumber(tools());
    if (!deviceNumber)
        return BDAErr_Error;
    frame.reserve(DumpFrameSize + dataSize);
    // The size is split into two bytes of seven bits: 82 becomes 00 52, and 200 would become 01
    // 48.
    frame = {0xF0,
             0x43,
             *deviceNumber,
             ModelId[0],
             ModelId[1],
             static_cast<unsigned char>(dataSize >> 7),
             static_cast<unsigned char>(dataSize & 0x7F),
             address.high,
             address.mid,
             address.low};
    return BDAErr_OK;
}

void BulkExecuter::appendMessageFooter(Frame& frame)
{
    // The checksum is calculated from the frame as it stands, so this must follow the data and
    // precede 0xF7, which ends the message.
    frame.push_back(CheckSumCalculator::calculateCheckSum(frame));
    frame.push_back(0xF7);
}

} // namespace BDA
