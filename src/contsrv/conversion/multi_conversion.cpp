/*
 * Converts a performance or mixing record into a run of node images in the target. One function
 * does both; a layout tells it the owner of the arpeggios, the number of parts and where the audio
 * inputs lie. Values go from the record into the shared models, and from there each node is
 * written out: first the common and effect nodes, then the number of parts, the parts, the audio
 * inputs and the arpeggios. The order of these writes is the order of the target's data.
 */
#include "cma/job_tools/node_images.h"
#include "cma/tables/parameter_indexes.h"
#include "contsrv/conversion/arpeggios.h"
#include "contsrv/conversion/categories.h"
#include "contsrv/conversion/content_converter.h"
#include "contsrv/conversion/converter_models.h"
#include "contsrv/conversion/effects.h"
#include "contsrv/conversion/multi_fields.h"
#include "contsrv/conversion/names.h"

namespace ContSrv {

using CMA::MultiParameterModel;
using CMA::writeNodeImage;

namespace {

constexpr unsigned int Parts = 0x16D;
constexpr unsigned int PartSize = 58;
constexpr unsigned int PartSwitches = 31; // offset in a part
constexpr unsigned int AudioInputPartSize = 8;
constexpr unsigned int AudioInputParts = 2;

// The differences between performances and mixings.
struct Layout {
    ArpeggioOwner kind;
    unsigned int partSum;
    unsigned int audioInputParts;

    // For a performance this is 0x303 + 2 * 8 = 787 bytes.
    unsigned int size() const { return audioInputParts + AudioInputParts * AudioInputPartSize; }
};

constexpr Layout performance{.kind = ArpeggioOwner::Performance, .partSum = 4, .audioInputParts = 0x303};
constexpr Layout mixing{.kind = ArpeggioOwner::Mixing, .partSum = 16, .audioInputParts = 0x5BB};

// Whether a part or audio input uses the insertion effects. Bit 0 is the first part, bit 19 the first audio input.
bool usesInsertion(const unsigned char* record, unsigned int bit)
{
    // Joins four bytes of seven bits to 28 bits, the last byte lowest. Bit 7 is thus bit 0 of byte
    // 0x62, and bit 19 is bit 5 of byte 0x61.
    const unsigned int mask = pairAt(record, 0x60) << 14 | pairAt(record, 0x62);
    return mask >> bit & 1;
}

void convertCommon(MultiParameterModel::CommonNode& common, const unsigned char* record, const Layout& layout)
{
    common.name.setString(nameOf(record, 10).c_str(), false);
    if (layout.kind == ArpeggioOwner::Mixing) {
        // The table for mixings sets parameters 0 and 1 itself, so no category is looked up.
        setFields(common.param8, mixingFields, record);
        return;
    }
    const Category category = performanceCategory(record[0x0C]);
    common.param8.setValue(category.main, 0, false);
    common.param8.setValue(category.sub, 1, false);
    setFields(common.param8, performanceFields, record);
}

// The part is initialised first: if this device refuses a value, that of the previous part must not remain.
void convertPart(MultiParameterModel::PartNode& part, const unsigned char* record, bool insertion)
{
    part.initialize(false);
    setFields(part.voice, partVoiceFields, record);
    setFields(part.eq.param8, partEqFields, record);
    setFields(part.param8, partFields, record);
    part.param8.setValue(insertion, CMA::PartParam8::kInsertionSwitch, false);
}

void convertAudioInputPart(MultiParameterModel::AudioInputPartNode& part, const unsigned char* record, bool insertion)
{
    constexpr unsigned int insertionSwitch = 7;
    part.initialize(false);
    setFields(part.param8, audioInputPartFields, record);
    part.param8.setValue(insertion, insertionSwitch, false);
}

_ContSrvResult convertMulti(ConverterModels& models, const Data& source, Data& target, const Layout& layout)
{
    // Checked before the first write, so a short record leaves the target as it was.
    if (source.getSize() < layout.size())
        return ContSrvResult_ReadError;
    const unsigned char* record = source.getPayload();
    const bool isPerformance = layout.kind == ArpeggioOwner::Performance;
    auto& multi = models.multi;
    multi.initialize(false);
    convertCommon(multi.common, record, layout);
    convertReverb(multi.reverb, record + 0x65);
    convertChorus(multi.chorus, record + 0x89);
    convertInsertionEffect(multi.insertion.blocks[0], record + 0xAE);
    convertInsertionEffect(multi.insertion.blocks[1], record + 0xD0);
    convertMasterEq(multi.masterEq, record + 0xF2);
    convertMasterEffect(multi.masterEffect, record + 0x106);
    for (ModelSrv::ModelPart* node : std::initializer_list<ModelSrv::ModelPart*>{
             &multi.common, &multi.reverb, &multi.chorus, &multi.insertion, &multi.masterEq, &multi.masterEffect})
        writeNodeImage(target, *node);

    if (target.write(&layout.partSum, 1) != 1)
        return ContSrvResult_WriteError;
    const auto partRecord = [record](unsigned int part) { return record + Parts + part * PartSize; };
    for (unsigned int number = 0; number < layout.partSum; ++number) {
        // One node serves for all parts, so its image must be written before the next part is
        // converted.
        auto& part = multi.parts[0];
        convertPart(part, partRecord(number), usesInsertion(record, number));
        if (isPerformance) {
            // These must come after convertPart, whose table has already set the receive channel
            // from the part's byte 3. Part 0 gets channel 0, part 3 gets channel 3.
            part.param8.setValue(partRecord(number)[PartSwitches] & 1, CMA::PartParam8::kPartSwitch, false);
            part.param8.setValue(number, CMA::PartParam8::kReceiveChannel, false); // it had no channel of its own
        }
        writeNodeImage(target, part);
    }
    for (unsigned int number = 0; number < AudioInputParts; ++number) {
        auto& part = multi.audioInputParts[0];
        // The second input never uses the insertion effects, as the mask is asked for the first
        // alone.
        convertAudioInputPart(part, record + layout.audioInputParts + number * AudioInputPartSize,
                              number == 0 && usesInsertion(record, 19));
        writeNodeImage(target, part);
    }

    auto& arpeggio = models.arpeggio;
    arpeggio.initialize(false, false, false);
    convertArpeggioCommon(arpeggio.common, record, layout.kind);
    writeNodeImage(target, arpeggio.common);
    for (unsigned int part = 0; part < layout.partSum; ++part) {
        // A part with this bit clear keeps its initialised state, but its image is written all the
        // same, so the target holds one for each part.
        if (partRecord(part)[PartSwitches] & 2)
            convertArpeggioPart(arpeggio.parts[part], record, layout.kind);
        writeNodeImage(target, arpeggio.parts[part]);
    }
    return ContSrvResult_Success;
}

} // namespace

_ContSrvResult ContentConverter::convertPerformance(Data* source, Data* target)
{
    return convertMulti(*m_models, *source, *target, performance);
}

_ContSrvResult ContentConverter::convertMixing(Data* source, Data* target)
{
    return convertMulti(*m_models, *source, *target, mixing);
}

} // namespace ContSrv
