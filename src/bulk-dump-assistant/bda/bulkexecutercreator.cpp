/*
 * Creates the executers and files them by block type, so that a type leads to the object that
 * converts its data. m_executers owns them, while m_byType and m_favorites hold plain pointers
 * that are valid only as long as it does. The executers share one ExecuterState, through which a
 * header's choice of models reaches the parameter blocks; it must outlive them.
 */
#include "bulk-dump-assistant/bda/bulkexecutercreator.h"

#include "bulk-dump-assistant/bda/bulkexecutercontrol.h"
#include "bulk-dump-assistant/bda/bulkexecutereditor.h"
#include "bulk-dump-assistant/bda/bulkexecuterfavorite.h"
#include "bulk-dump-assistant/bda/bulkexecuterfiledump.h"
#include "bulk-dump-assistant/bda/bulkexecutermulti.h"
#include "bulk-dump-assistant/bda/bulkexecuterscreencap.h"
#include "bulk-dump-assistant/bda/bulkexecutersystem.h"
#include "bulk-dump-assistant/bda/bulkexecutervoice.h"
#include "cma/models/voice_banks.h"

namespace BDA {

namespace {

// Gives the constructors a common form whose address the table can hold, as a constructor has no
// address. The class must be constructible from a state and a data size.
template <class Executer> std::unique_ptr<BulkExecuter> make(ExecuterState& state, unsigned dataSize)
{
    return std::make_unique<Executer>(state, dataSize);
}

// The size is the exact length of the block's data: getData allocates that many bytes, and
// checkLength refuses any other length. It must cover the last offset that the executer touches. A
// class can stand here with different sizes, such as BulkExecuterVoiceCommon with 82 for voices
// and 74 for drum voices, so it must not assume one of them. Each row gets its own object, even
// where class and size are the same.
constexpr struct {
    BlockType type;
    unsigned dataSize;
    std::unique_ptr<BulkExecuter> (*make)(ExecuterState& state, unsigned dataSize);
} parameterBlocks[] = {
    {Block_SystemCommon, 52, make<BulkExecuterSystemCommon>},
    {Block_SystemMasterEq, 20, make<BulkExecuterSystemCommonMeq>},
    {Block_SystemMasterEffect, 36, make<BulkExecuterSystemCommonMef>},
    {Block_SystemMicroTuning, 24, make<BulkExecuterSystemMicroTuning>},
    {Block_SystemMicroTuningName, 20, make<BulkExecuterSystemMicroTuningName>},
    {Block_SystemQuickSetup, 12, make<BulkExecuterSystemUserQuickSetup>},
    {Block_SystemSequencer, 22, make<BulkExecuterSystemSeq>},
    {Block_SystemAudioInputPart, 8, make<BulkExecuterSystemPartAd>},

    {Block_VoiceCommon, 82, make<BulkExecuterVoiceCommon>},
    {Block_VoiceReverb, 37, make<BulkExecuterVoiceCommonRev>},
    {Block_VoiceChorus, 38, make<BulkExecuterVoiceCommonCho>},
    {Block_VoiceInsertionA, 35, make<BulkExecuterVoiceCommonInsAB>},
    {Block_VoiceInsertionB, 35, make<BulkExecuterVoiceCommonInsAB>},
    {Block_VoiceControllers, 69, make<BulkExecuterVoiceCommonCtrl>},
    {Block_VoiceArpeggio, 79, make<BulkExecuterVoiceCommonArp>},
    {Block_VoiceAudition, 4, make<BulkExecuterVoiceCommonAudition>},
    {Block_VoiceOscillator, 95, make<BulkExecuterNormalVoiceElmOsc>},
    {Block_VoiceFilter, 70, make<BulkExecuterNormalVoiceElmFilter>},

    {Block_DrumCommon, 74, make<BulkExecuterVoiceCommon>},
    {Block_DrumReverb, 37, make<BulkExecuterVoiceCommonRev>},
    {Block_DrumChorus, 38, make<BulkExecuterVoiceCommonCho>},
    {Block_DrumInsertionA, 35, make<BulkExecuterVoiceCommonInsAB>},
    {Block_DrumInsertionB, 35, make<BulkExecuterVoiceCommonInsAB>},
    {Block_DrumControllers, 30, make<BulkExecuterVoiceCommonCtrl>},
    {Block_DrumArpeggio, 79, make<BulkExecuterVoiceCommonArp>},
    {Block_DrumAudition, 4, make<BulkExecuterVoiceCommonAudition>},
    {Block_DrumKey, 47, make<BulkExecuterDrumVoiceKey>},

    {Block_MultiCommon, 81, make<BulkExecuterMultiCommon>},
    {Block_MultiReverb, 37, make<BulkExecuterVoiceCommonRev>},
    {Block_MultiChorus, 38, make<BulkExecuterVoiceCommonCho>},
    {Block_MultiMasterEq, 20, make<BulkExecuterMultiCommonMeq>},
    {Block_MultiMasterEffect, 36, make<BulkExecuterMultiCommonMef>},
    {Block_MultiArpeggio, 13, make<BulkExecuterMultiCommonArp>},
    {Block_MultiPart, 61, make<BulkExecuterMultiPart>},
    {Block_MultiPartArpeggio, 66, make<BulkExecuterMultiPartArp>},
    {Block_MultiAudioInputPart, 8, make<BulkExecuterMultiPartAd>},
};

} // namespace

BulkExecuterCreator::BulkExecuterCreator(ExecuterState& state, ContSrv::Work& work)
{
    for (const auto& block : parameterBlocks)
        add(block.make(state, block.dataSize), block.type);
    // One object serves the types 1 to 11 and tells them apart by getBlockType. The footers 13 to
    // 23 and the files 25 to 35 are handled in the same way; 12 and 24 get no executer.
    add(std::make_unique<BulkExecuterHeader>(state), Header_PresetVoice, Header_Multi);
    add(std::make_unique<BulkExecuterFooter>(state), Footer_PresetVoice, Footer_Multi);
    add(std::make_unique<BulkExecuterFileDump>(state, work), File_PresetVoice, File_End);
    add(std::make_unique<BulkExecuterEditorWaveName>(state), Block_WaveformNames);
    add(std::make_unique<BulkExecuterEditorArpName>(state), Block_ArpeggioNames);
    add(std::make_unique<BulkExecuterScreenCap>(state), Block_ScreenCapture);

    // Favorites are not filed by type but by bank: the executer of bank 2 is m_favorites[2],
    // because both grow in step from 0.
    for (unsigned bank = 0; bank < CMA::favoriteBanks.size(); ++bank) {
        m_executers.push_back(std::make_unique<BulkExecuterFavorite>(state, work, bank));
        // The pointer stays valid when m_executers grows, since only the unique_ptr moves and not
        // the executer.
        m_favorites.push_back(m_executers.back().get());
    }
}

void BulkExecuterCreator::add(std::unique_ptr<BulkExecuter> executer, BlockType first, BlockType last)
{
    // The last type is included. A type that is added twice keeps the later executer in m_byType,
    // though both stay owned.
    for (int type = first; type <= last; ++type)
        m_byType[type] = executer.get();
    // Must follow the loop: once moved from, executer is null, and the loop would file null
    // pointers.
    m_executers.push_back(std::move(executer));
}

} // namespace BDA
