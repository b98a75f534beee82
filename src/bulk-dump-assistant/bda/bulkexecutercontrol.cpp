/*
 * Opens and closes the transfer of a voice or multi by changing the shared ExecuterState. A header
 * picks the part and creates a temporary model, then decides whether the following blocks use that
 * model or the live ones. The footer stores the received model. A header must therefore come
 * before the parameter blocks, and the footer after them.
 */
#include "bulk-dump-assistant/bda/bulkexecutercontrol.h"

namespace BDA {

BDAErr BulkExecuterHeader::execBulkBlock(Bytes, Direction direction)
{
    const auto& [high, mid, low] = getAddress();
    UDebug::dumpDummy("Receive Header: HI,Mid,Lo: %02x, %02x, %02x \n", high, mid, low);
    // Only the header of a part's voice carries a part in its low byte.
    state().targetPart = getBlockType() == Header_PartVoice ? low : 0;
    // Drops an unfinished transfer first, so that the old and the new model never exist together.
    state().temporaryModel.reset();
    state().temporaryModel.reset(tools().createTemporaryModel());
    return direction == Direction::Received ? prepareForReceiving() : prepareForSending();
}

// Sets all parameters to their defaults, because the following blocks need not contain them all.
BDAErr BulkExecuterHeader::prepareForReceiving()
{
    const BlockType type = getBlockType();
    const unsigned char part = state().targetPart;
    CMA::TemporaryCoreModel* model = state().temporaryModel.get();
    const bool isSingleVoice = type != Header_Multi && type != Header_PartVoice;
    // The header of a part's voice doesn't tell normal from drum, so the live voice in that part
    // decides. For the others, the range relies on the drum headers being consecutive in
    // BlockType.
    const bool isDrumVoice = type == Header_PartVoice
                                 ? tools().getVoiceModel(part).getVoiceType() == CMA::VoiceType_Drum
                                 : type >= Header_PresetDrumVoice && type <= Header_EditedDrumVoice;
    if (type != Header_Multi)
        tools().initTemporaryVoiceModel(model, part, !isDrumVoice);
    tools().initTemporaryMultiModel(model);
    tools().initTemporaryArpeggioModel(model, isSingleVoice, part, true);
    state().isServerModelTarget = false;
    return BDAErr_OK;
}

BDAErr BulkExecuterHeader::prepareForSending()
{
    const BlockType type = getBlockType();
    // Edited sounds are read straight from the live models. The flag is set in both cases, because
    // it still has the value of the previous transfer.
    state().isServerModelTarget = type == Header_EditedVoice || type == Header_EditedDrumVoice
                                  || type == Header_PartVoice || type == Header_Multi;
    if (state().isServerModelTarget)
        return BDAErr_OK;
    const auto& [high, mid, low] = getAddress();
    // A stored sound is loaded into the temporary model, from which the following blocks are then
    // read.
    if (tools().loadForReceivedSysExBulk(state().temporaryModel.get(), mid, low) == CMA::JOB::Success)
        return BDAErr_OK;
    here().dumpError("loadForReceivedSysExBulk Error !!!\n");
    return BDAErr_Error;
}

BDAErr BulkExecuterFooter::execBulkBlock(Bytes, Direction direction)
{
    const auto& [high, mid, low] = getAddress();
    UDebug::dumpDummy("Receive Footer: HI,Mid,Lo: %02x, %02x, %02x \n", high, mid, low);
    // When sending there is nothing to store, and the footer only reports the end.
    if (direction == Direction::Received
        && tools().storeForReceivedSysExBulk(state().temporaryModel.get(), mid, low) != CMA::JOB::Success) {
        here().dumpError("storeForReceivedSysExBulk Error !!!\n");
        return BDAErr_Error;
    }
    // Differs from BDAErr_OK so that the caller can tell that the sound is complete. The temporary
    // model is not released here.
    return BDAErr_FooterDone;
}

} // namespace BDA
