/*
 * Carries out bulk messages once their type is known. A dump goes from its address through the
 * table to a block, which takes the data between header and checksum; a request goes through the
 * table to a list of blocks, whose frames leave by the bridge. Both need the bridge, so they
 * refuse to work until setBulkDumpBridge() has been given one.
 */
#include "bulk-dump-assistant/bda/receiver.h"

#include "cma/tables/parameter_indexes.h"
#include "content_service/work.h"

namespace BDA {

bool BulkReceiverBase::hasBridge() const
{
    if (!m_bridge)
        here().dumpError("error : bda bridge is NULL !\n");
    return m_bridge;
}

BDAErr BulkDumpReceiver::receiveBulkDump(ConstBytes frame, DevicePortNum port)
{
    if (!hasBridge())
        return BDAErr_Error;
    const Address address(frame[7], frame[8], frame[9]);
    const auto block = m_table.getBulkBlockForBulkDump(address);
    if (!block) {
        here().dumpError("error : not found block [ %02x, %02x, %02x ]\n", address.high, address.mid, address.low);
        return BDAErr_NotFound;
    }
    // DumpFrameSize covers the header and what follows the data, so a dump without data gives the
    // block an empty span.
    const BDAErr result = block->setBulkDumpMessage(frame.subspan(DumpHeaderSize, frame.size() - DumpFrameSize));
    // There are three outcomes: a failure is logged, BDAErr_OK is silent, and any other result
    // asks for an acknowledgement.
    if (isFailure(result))
        here().dumpError("error : setBulkDumpMessage() ! [ BDAErr = 0x%02x ] \n", result);
    else if (result != BDAErr_OK)
        sendAcknowledge(port);
    return result;
}

// Unlike receiveBulkDump(), this needs no bridge, sends no acknowledgement and drops the block's
// result; an unknown address is passed over.
void BulkDumpReceiver::readBlock(ConstBytes frame)
{
    if (const auto block = m_table.findBulkBlock({frame[7], frame[8], frame[9]}))
        block->setBulkDumpMessage(frame.subspan(DumpHeaderSize, frame.size() - DumpFrameSize));
}

void BulkDumpReceiver::sendAcknowledge(DevicePortNum port)
{
    if (port != DevicePort_Device)
        return;
    const auto deviceNumber = getSentDeviceNumber(m_tools);
    if (!deviceNumber)
        return;
    // The device number goes into the low half of the third byte: number 3 gives 0x63.
    const unsigned char message[] = {0xF0, 0x43, static_cast<unsigned char>(0x60 | *deviceNumber), 0x02, 0xF7};
    m_bridge->sendBulkMessage(message, sizeof(message), port);
    UDebug::dumpDummy("send acknowledge...!\n");
}

BDAErr BulkRequestReceiver::receiveBulkRequest(ConstBytes frame, DevicePortNum port)
{
    if (!hasBridge())
        return BDAErr_Error;
    const Address address(frame[5], frame[6], frame[7]);
    const auto blocks = m_table.getBulkBlockHolderForBulkReq(address);
    if (blocks.empty()) {
        here().dumpError("error : not found address ! [ %02x %02x %02x ]\n", address.high, address.mid, address.low);
        return BDAErr_NotFound;
    }
    BDAErr result = BDAErr_OK;
    std::vector<Frame> frames;
    for (const BulkBlock& block : blocks) {
        // The vector is used again for each block, so getBulkDumpMessage() has to replace its
        // content, or earlier frames would go out twice.
        result |= block.getBulkDumpMessage(frames);
        // Blocks before the failing one have already been sent; its own frames and later blocks
        // are not.
        if (isFailure(result)) {
            here().dumpError("error : getBulkDumpMessage() ! [ BDAErr = 0x%02x ]\n", result);
            break;
        }
        for (const Frame& each : frames)
            m_bridge->sendBulkMessage(each.data(), each.size(), port);
    }
    // Every type from Favorites_PresetVoices on counts as favourites here, so the order of that
    // enumeration matters.
    if (blocks.front().type >= Favorites_PresetVoices)
        result |= sendDrumVoiceFavorite();
    UDebug::dumpDummy("[ Finished to create Bulk Data ]\n");
    return result;
}

// After the favourite marks of each bank, a parameter change sends that of the only GM drum voice.
BDAErr BulkRequestReceiver::sendDrumVoiceFavorite()
{
    constexpr unsigned char msb = 0x7F, lsb = 0, program = 0;
    ContSrv::_ContentInfo voice;
    const auto result = m_work.getContentInformation(ContSrv::ContType_Voice,
                                                     CMA::JobTools::getVoiceContentNumber(msb, lsb, program), voice);
    if (result != ContSrv::ContSrvResult_Success && result != ContSrv::ContSrvResult_Empty) {
        here().dumpError("error : contWork->getContentInformation() !\n");
        return BDAErr_Error;
    }
    using namespace CMA::AdditionalFavoriteParam8;
    auto& favorite = m_tools.getAdditionalModel().favorite.param8;
    // Bank and program name the voice that the flag belongs to, so they are set first, and only
    // the last call passes true.
    favorite.setValue(msb, kBankSelectMsb, false);
    favorite.setValue(lsb, kBankSelectLsb, false);
    favorite.setValue(program, kProgramNumber, false);
    favorite.setValue(voice.favoriteFlag, kFavoriteFlag, true);
    return BDAErr_OK;
}

} // namespace BDA
