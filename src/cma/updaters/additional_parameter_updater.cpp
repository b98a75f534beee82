/*
 * Turns changes of the editor's own parameters into device messages when the raw value alone isn't
 * enough. Some updaters pack several switches into one byte or append the part number, others hand
 * the value to a dedicated send method. The neighbouring values come from the changed model part
 * at the time of the update, so the model must already hold them.
 */
#include "cma/updaters/additional_parameter_updater.h"

#include "cma/foundation/changed_part.h"
#include "cma/tables/parameter_indexes.h"

namespace CMA {

using namespace messageBlocks;

// The updaters keep a reference to the context, so it must outlive this object.
AdditionalParameterUpdater::AdditionalParameterUpdater(const UpdaterContext& context)
    : voicePartParam8(context), multiParam8(context), multiPartParam8(context),
      auditionParam8(context, additionalAuditionParam8, EditMark::None), utilityParam8(context.messages),
      efSwitchParam8(context), asgnSwParam8(context), tempoParam8(context, additionalTempoParam8, EditMark::None),
      tempoParam16(context.messages), favoriteParam8(context.messages)
{
}

// Forgets the remembered modes and flags. Without this, choosing a compare again in the new state
// would look like no change and would be skipped.
void AdditionalParameterUpdater::resetCompare()
{
    voicePartParam8.resetCompare();
    multiParam8.resetCompare();
}

void AdditionalMultiPartParam8Updater::execUpdate(ModelSrv::ModelPart* part, unsigned char value, unsigned index)
{
    // The part number follows the value: switching part 3 to 1 sends the bytes 1 and 3.
    send(additionalMultiPartParam8, index, {value, static_cast<unsigned char>(getParentNodeId(part))});
}

// Sends all switches in one byte, except that of the master effect, which has no bit there.
void AdditionalEfBypassParam8Updater::execUpdate(ModelSrv::ModelPart* part, unsigned char, unsigned index)
{
    using namespace AdditionalEfBypassParam8;
    const auto isOn = [&](unsigned effect) { return getValueFromIndx<unsigned char>(part, effect) == 1; };
    // Insertion takes bit 0, reverb bit 2 and chorus bit 3, so insertion and chorus alone give 1 |
    // 8 = 9.
    const unsigned char bits = isOn(kInsertion) | isOn(kReverb) << 2 | isOn(kChorus) << 3;
    send(additionalEffectBypassParam8, index, {bits});
}

AdditionalAsgnSwParam8Updater::AdditionalAsgnSwParam8Updater(const UpdaterContext& context)
    : BlockUpdater(context, additionalSwitchParam8, EditMark::None)
{
}

void AdditionalAsgnSwParam8Updater::execUpdate(ModelSrv::ModelPart* part, unsigned char, unsigned index)
{
    const unsigned switches = getValueFromIndx<unsigned char>(part, 0) | getValueFromIndx<unsigned char>(part, 1) << 1;
    // The switches go above the four bits of the part number: both on for part 2 gives 3 << 4 | 2
    // = 0x32.
    BlockUpdater::execUpdate(part, switches << 4 | getParentNodeId(part), index);
}

void AdditionalUtilityParam8Updater::update(ModelSrv::ModelPart*, unsigned char value, unsigned index)
{
    if (index == AdditionalUtilityParam8::kQuickSetup)
        m_messages.sendUtilityParameter(value);
}

void AdditionalFavoriteParam8Updater::update(ModelSrv::ModelPart* part, unsigned char value, unsigned index)
{
    using namespace AdditionalFavoriteParam8;
    // Bank and program are read, not sent, when they change. They must be set before the flag, or
    // the flag goes to the wrong voice.
    const auto get = [&](unsigned parameter) { return getValueFromIndx<unsigned char>(part, parameter); };
    if (index == kFavoriteFlag)
        m_messages.sendFavoriteFlag(get(kBankSelectMsb), get(kBankSelectLsb), get(kProgramNumber), value);
}

} // namespace CMA
