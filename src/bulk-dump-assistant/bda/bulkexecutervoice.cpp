/*
 * Moves the values of voice blocks between message data and the editing models. The layout rows
 * name a data offset, a parameter index, a count and a kind of transfer, so one table serves both
 * sending and receiving. An execBulkBlock fetches its model, lets checkBlock refuse the block
 * before the model is touched, and then hands the tables to execParams. The block type decides
 * where normal and drum voices differ, and the index chooses the element or key. Reverb, chorus
 * and equalizer live in the multi model, the arpeggio in a model of its own.
 */
#include "bulk-dump-assistant/bda/bulkexecutervoice.h"

#include "bulk-dump-assistant/bda/blocklayout.h"

namespace BDA {

using enum Transfer;

namespace {

// A row without a count moves one parameter. {30, 4, 9} pairs bytes 30 to 38 with parameters 4 to
// 12, and {64, 23} pairs byte 64 with parameter 23.
constexpr LayoutRow commonLayout[] = {{24, 0, 4}, {30, 4, 9}, {40, 13, 4}, {57, 17, 2}, {64, 23}};
constexpr LayoutRow normalCommonLayout[] = {{65, 24, 13}};
constexpr LayoutRow normalInsertionLayout[] = {{78, 0}};
// Byte 70 is left out because it belongs to the insertion parameters.
constexpr LayoutRow drumCommonLayout[] = {{66, 28, 2}, {68, 35, 2}, {71, 37, 2}};
constexpr LayoutRow drumInsertionLayout[] = {{70, 0}};
constexpr unsigned PartEqOffset = 45;

constexpr LayoutRow reverbLayout[] = {{35, 0, 2}};
constexpr LayoutRow chorusLayout[] = {{35, 0, 3}};

// The source, destination and depth of six controller sets.
constexpr LayoutRow controllersLayout[] = {
    {0, 39},  {1, 40, 1, Pair},  {3, 41},  {5, 42},  {6, 43, 1, Pair},  {8, 44},  {10, 45}, {11, 46, 1, Pair}, {13, 47},
    {15, 48}, {16, 49, 1, Pair}, {18, 50}, {20, 51}, {21, 52, 1, Pair}, {23, 53}, {25, 54}, {26, 55, 1, Pair}, {28, 56},
};
// Starts at byte 30, behind the last controller row at byte 28, so both tables can work on one
// block without sharing bytes.
constexpr LayoutRow lfoLayout[] = {{30, 57, 13}, {44, 70, 2}, {47, 72, 2}, {50, 74, 19}};
constexpr unsigned ArpeggioPartOffset = 13;
constexpr LayoutRow auditionPhraseLayout[] = {{0, 0, 1, Pair}};
constexpr LayoutRow auditionLayout[] = {{2, 0, 2}};

// Pair rows use two bytes for a parameter: {55, 54, 4, Pair} covers bytes 55 to 62 and parameters
// 54 to 57. Bits rows are packed more tightly: six parameters start at byte 26, and byte 28
// already begins the next row. Bytes 3 and 4 are left to oscillatorWaveLayout, whose parameter is
// in param16.
constexpr LayoutRow oscillatorLayout[] = {
    {0, 0, 3},   {5, 3, 17},  {23, 20, 2}, {26, 22, 6, Bits}, {28, 28, 3, Bits},
    {29, 31, 2}, {32, 33, 4}, {37, 37, 9}, {47, 46, 8},       {55, 54, 4, Pair},
    {63, 58},    {65, 59, 3}, {69, 62, 9}, {78, 71, 5, Pair}, {88, 76, 7},
};
constexpr LayoutRow oscillatorWaveLayout[] = {{3, 0, 1, Pair}};
// Continues at parameter 83, right after the last one of oscillatorLayout, so the two blocks of an
// element fill separate parts of the same param8.
constexpr LayoutRow filterLayout[] = {
    {0, 83},           {1, 84, 1, Pair},   {3, 85},           {5, 86, 2},         {7, 88, 1, Pair},
    {10, 89, 2, Pair}, {14, 91, 5},        {19, 96, 5, Pair}, {29, 101, 11},      {40, 112, 4, Pair},
    {48, 116, 4},      {52, 120, 1, Pair}, {54, 121},         {55, 122, 1, Pair}, {57, 123, 13},
};
constexpr LayoutRow drumKeyLayout[] = {
    {0, 0, 2},    {3, 3, 3},          {8, 6, 3},   {11, 18, 2},        {14, 20, 2}, {16, 33, 2},
    {19, 37, 3},  {25, 44},           {28, 59, 3}, {32, 84, 1, Pair},  {34, 85, 2}, {37, 88, 1, Pair},
    {39, 118, 2}, {41, 120, 1, Pair}, {43, 121},   {44, 122, 1, Pair}, {46, 123},
};
// Fills the gap that drumKeyLayout leaves at bytes 6 and 7.
constexpr LayoutRow drumKeyWaveLayout[] = {{6, 0, 1, Pair}};

// As long as it lives, the element's break points are taken as they are.
struct ElementAsItIs {
    explicit ElementAsItIs(CMA::VoiceParameterModel::ElementNode& element) : param8(element.param8)
    {
        param8.changeCorrectType(false);
    }
    // Turns the correction on whatever its earlier state was, so two of these must not overlap on
    // one element.
    ~ElementAsItIs() { param8.changeCorrectType(true); }

    CMA::VoiceParameterModel::ElementNode::ExceptionalParam8& param8;
};

} // namespace

BDAErr BulkExecuterVoiceCommon::execBulkBlock(Bytes data, Direction direction)
{
    const auto voice = getVoiceModel();
    const auto multi = getMultiModel();
    // BDAErr_OK is zero, so every other result leaves here before a model is dereferenced. The
    // multi model is needed for the equalizer.
    if (const BDAErr error = checkBlock(voice && multi, data, "Voice Common"))
        return error;
    const CMA::VoiceType type = getBlockType() == Block_DrumCommon ? CMA::VoiceType_Drum : CMA::VoiceType_Normal;
    // Must come before the transfer, so that the received values are written into a voice that
    // already has the right type. Sending leaves the type alone.
    if (direction == Direction::Received && voice->getVoiceType() != type)
        voice->initialize(type); // a mixing voice can have either type
    auto& common = voice->common;
    auto& insertion = voice->insertion.param8;
    execName(common.name, data, direction);
    execParams(common.param8, commonLayout, data, direction);
    // A voice has no equalizer of its own: the data contain that of the first part.
    execPartEq(multi->parts[0].eq.param8, data.subspan(PartEqOffset), direction);
    // No layout row covers bytes 59 to 61, so sending gives them a fixed value.
    if (direction == Direction::Sending)
        data[59] = data[60] = data[61] = 1;
    // From byte 65 on the two types differ. Byte 70, for example, is common parameter 29 of a
    // normal voice but insertion parameter 0 of a drum voice.
    if (getBlockType() == Block_VoiceCommon) {
        execParams(common.param8, normalCommonLayout, data, direction);
        execParams(insertion, normalInsertionLayout, data, direction);
    } else if (getBlockType() == Block_DrumCommon) {
        execParams(common.param8, drumCommonLayout, data, direction);
        execParams(insertion, drumInsertionLayout, data, direction);
    }
    return BDAErr_OK;
}

BDAErr BulkExecuterVoiceCommonRev::execBulkBlock(Bytes data, Direction direction)
{
    const auto multi = getMultiModel();
    if (const BDAErr error = checkBlock(multi, data, "normal Voice Common Rev"))
        return error;
    execEffectBlock(multi->reverb.param16, data, direction);
    execParams(multi->reverb.param8, reverbLayout, data, direction);
    return BDAErr_OK;
}

BDAErr BulkExecuterVoiceCommonCho::execBulkBlock(Bytes data, Direction direction)
{
    const auto multi = getMultiModel();
    if (const BDAErr error = checkBlock(multi, data, "normal Voice Common"))
        return error;
    execEffectBlock(multi->chorus.param16, data, direction);
    execParams(multi->chorus.param8, chorusLayout, data, direction);
    return BDAErr_OK;
}

BDAErr BulkExecuterVoiceCommonInsAB::execBulkBlock(Bytes data, Direction direction)
{
    const auto voice = getVoiceModel();
    if (const BDAErr error = checkBlock(voice, data, "normal Voice Ins AB"))
        return error;
    // Serves as the array index: false is 0 for block A, true is 1 for block B.
    const bool isB = getBlockType() == Block_VoiceInsertionB || getBlockType() == Block_DrumInsertionB;
    execEffectBlock(voice->insertion.blocks[isB].param16, data, direction);
    return BDAErr_OK;
}

BDAErr BulkExecuterVoiceCommonCtrl::execBulkBlock(Bytes data, Direction direction)
{
    const auto voice = getVoiceModel();
    if (const BDAErr error = checkBlock(voice, data, "Voice Common Ctrl"))
        return error;
    execParams(voice->common.param8, controllersLayout, data, direction);
    // The controller block of a drum voice has another type and gets the controller sets alone.
    // The rows from byte 30 to 68 apply to normal voices.
    if (getBlockType() == Block_VoiceControllers)
        execParams(voice->common.param8, lfoLayout, data, direction);
    return BDAErr_OK;
}

BDAErr BulkExecuterVoiceCommonArp::execBulkBlock(Bytes data, Direction direction)
{
    const auto arpeggio = getArpeggioModel();
    if (const BDAErr error = checkBlock(arpeggio, data, "normal Voice Arp"))
        return error;
    execArpeggioTypeAndTempo(arpeggio->common, data, direction);
    // The values of the part start at byte 13, and targetPart says which part of the arpeggio
    // model they belong to.
    execArpeggioPart(arpeggio->parts[state().targetPart], data.subspan(ArpeggioPartOffset), direction);
    return BDAErr_OK;
}

BDAErr BulkExecuterVoiceCommonAudition::execBulkBlock(Bytes data, Direction direction)
{
    const auto voice = getVoiceModel();
    if (const BDAErr error = checkBlock(voice, data, " Voice Audition "))
        return error;
    execParams(voice->audition.param16, auditionPhraseLayout, data, direction);
    execParams(voice->audition.param8, auditionLayout, data, direction);
    return BDAErr_OK;
}

BDAErr BulkExecuterNormalVoiceElmOsc::execBulkBlock(Bytes data, Direction direction)
{
    const auto voice = getVoiceModel();
    if (const BDAErr error = checkBlock(voice, data, "normal Voice Elm Osc"))
        return error;
    auto& element = voice->elements[getIndex()];
    // The temporary lives until the end of this statement, thus through the whole execParams call.
    // The correction is on again before the next line moves the wave number in param16.
    execParams(ElementAsItIs(element).param8, oscillatorLayout, data, direction);
    execParams(element.param16, oscillatorWaveLayout, data, direction);
    return BDAErr_OK;
}

BDAErr BulkExecuterNormalVoiceElmFilter::execBulkBlock(Bytes data, Direction direction)
{
    const auto voice = getVoiceModel();
    if (const BDAErr error = checkBlock(voice, data, "normal Voice Elm Filter"))
        return error;
    execParams(ElementAsItIs(voice->elements[getIndex()]).param8, filterLayout, data, direction);
    return BDAErr_OK;
}

BDAErr BulkExecuterDrumVoiceKey::execBulkBlock(Bytes data, Direction direction)
{
    const auto voice = getVoiceModel();
    if (const BDAErr error = checkBlock(voice, data, "Drum Voice Key"))
        return error;
    // Drum keys are kept in the same array as the elements of a normal voice. BulkTable gives them
    // the indexes 0 to 72.
    auto& key = voice->elements[getIndex()];
    execParams(key.param8, drumKeyLayout, data, direction);
    execParams(key.param16, drumKeyWaveLayout, data, direction);
    return BDAErr_OK;
}

} // namespace BDA
