/*
 * Lets the user switch between an edited sound and the stored one, for the multi and for each
 * part's voice. A new mode is checked against the one remembered here, then a job exchanges the
 * sounds and the device is told the compare flag. Model updates are turned off after the job that
 * starts a compare, and turned on again before the job that ends it.
 */
#include "cma/updaters/compare_updaters.h"

#include <utility>

#include "cma/foundation/changed_part.h"
#include "cma/foundation/job_receiver.h"
#include "cma/tables/parameter_indexes.h"

namespace CMA {

namespace {

// Both states play the multi. Elsewhere the multi has no compare job, and a voice is compared with
// all updates of its part switched off.
bool isMultiOrDemo(const UpdaterContext& context)
{
    const GeneralStateManagementTool& state = context.output.generalState;
    return state.isMultiState() || state.isDemoState();
}

void runJob(const UpdaterContext& context, JobEvent event, EvtSrv::MemoryHolder& input)
{
    // Writing has moved the position to the end, so it goes back to the first byte behind the
    // header, where the receiver starts to read.
    input.seek(EvtSrv::MemoryHolder::HeaderSize, 0);
    context.assistant.receiveMain("", event, &input, nullptr);
}

} // namespace

void AdditionalMultiParam8Updater::execUpdate(ModelSrv::ModelPart* part, unsigned char value, unsigned index)
{
    using namespace AdditionalMultiParam8;
    switch (index) {
    case kCurrentSelectPart:
        send(messageBlocks::additionalMultiParam8, index, {value});
        // The solo message names the soloed part, so an active solo must be sent again when
        // another part becomes current. With solo off, the part alone is enough.
        if (const unsigned char solo = getValueFromIndx<unsigned char>(part, kSoloSwitch))
            sendSolo(solo, value);
        break;
    case kModeEditCompare:
        updateToModeEditCompare(value);
        break;
    case kStoreCompareFlag:
        // Stores the new flag and compares it with the old one in a single step, so a repeated
        // value sends nothing.
        if (std::exchange(m_compare.storeFlag, value) != value)
            context().messages.sendStoreCompareFlag(value);
        break;
    case kSoloSwitch:
        sendSolo(value, getValueFromIndx<unsigned char>(part, kCurrentSelectPart));
        break;
    }
}

void AdditionalMultiParam8Updater::sendSolo(unsigned char solo, unsigned char currentPart)
{
    send(messageBlocks::additionalMultiParam8, AdditionalMultiParam8::kSoloSwitch, {solo, currentPart});
}

void AdditionalMultiParam8Updater::updateToModeEditCompare(unsigned char mode)
{
    // The remembered mode decides, not the model's. After a silent edit it is still 0, choosing
    // compare goes from 0 to 2 and recalls the stored sound, and returning to 1 recalls the edited
    // one.
    const unsigned char before = std::exchange(m_compare.mode, mode);
    if (mode == before)
        return;
    if (mode == EditMode_Compared) {
        recallCompare(true);
        context().models.enableAllUpdates(false);
    } else if (before == EditMode_Compared) {
        context().models.enableAllUpdates(true);
        // Going from the compared to the stored mode runs no job, because the stored sound is
        // already the one in place.
        if (mode == EditMode_Edited)
            recallCompare(false);
    }
}

void AdditionalMultiParam8Updater::recallCompare(bool compare)
{
    if (!isMultiOrDemo(context()))
        return;
    EvtSrv::MemoryHolder input(EvtSrv::MemoryHolder::HeaderSize + 1);
    input.write8(compare);
    runJob(context(), EvtTyp_RecallCompareOfMulti, input);
    context().messages.sendStoreCompareFlag(compare);
}

void AdditionalVoicePartParam8Updater::update(ModelSrv::ModelPart* changed, unsigned char value, unsigned index)
{
    using namespace AdditionalVoicePartParam8;
    // Each part has its own remembered state, so comparing one voice doesn't disturb the compare
    // of another.
    const unsigned part = getParentNodeId(changed);
    if (index == kModeEditCompare)
        updateToModeEditCompare(part, value);
    else if (index == kStoreCompareFlag && std::exchange(m_compare[part].storeFlag, value) != value)
        m_context.messages.sendStoreCompareFlag(value);
}

void AdditionalVoicePartParam8Updater::updateToModeEditCompare(unsigned part, unsigned char mode)
{
    const unsigned char before = std::exchange(m_compare[part].mode, mode);
    if (mode == before)
        return;
    if (mode == EditMode_Compared) {
        recallCompare(part, true);
        // While a multi plays, only the load of this part's voice and the updates of its voice
        // model are stopped, so the rest of the multi keeps following the device.
        if (isMultiOrDemo(m_context)) {
            m_context.models.getMultiModel().parts[part].voice.enableLoad(false);
            m_context.models.getVoiceModel(part).enableUpdate(false);
        } else {
            m_context.models.enableUpdates(part, false);
        }
    } else if (before == EditMode_Compared) {
        m_context.models.enableUpdates(part, true);
        if (mode == EditMode_Edited)
            recallCompare(part, false);
    }
}

void AdditionalVoicePartParam8Updater::recallCompare(unsigned part, bool compare)
{
    // One byte for the direction and four for the part number. The receiver must read them in this
    // order.
    EvtSrv::MemoryHolder input(EvtSrv::MemoryHolder::HeaderSize + 5);
    input.write8(compare);
    input.write32(part);
    runJob(m_context, EvtTyp_RecallCompareOfVoice, input);
    m_context.messages.sendStoreCompareFlag(compare);
}

} // namespace CMA
