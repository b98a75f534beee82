/*
 * Writes and reads the images of a whole multi with its arpeggio, and of the system settings, as a
 * row of model nodes without names. The order of the nodes is the format, so writing, checking and
 * reading must all follow the same one. A multi also stores its number of parts between the head
 * and the rest. Call isMultiContent before readMultiContent, which trusts the number of parts it
 * finds.
 */
#include "cma/job_tools/multi_content.h"

#include "cma/tables/parameter_indexes.h"

namespace CMA {

namespace {

using Nodes = std::vector<ModelSrv::ModelPart*>;

// The list holds pointers into the model itself, so whatever is read through it changes the model
// directly.
template <class Array> void append(Nodes& nodes, Array& array, unsigned sum)
{
    for (unsigned i = 0; i < sum; ++i)
        nodes.push_back(&array[i]);
}

// readMultiContent reads these nodes one by one instead of using this list, so a change of order
// here has to be made there as well.
Nodes multiHead(MultiParameterModel& multi)
{
    return {&multi.common, &multi.reverb, &multi.chorus, &multi.insertion, &multi.masterEq, &multi.masterEffect};
}

// Behind the number of parts.
Nodes multiRest(CoreModel& models, unsigned partSum)
{
    auto& multi = models.getMultiModel();
    auto& arpeggio = models.getArpeggioModel();
    Nodes nodes;
    append(nodes, multi.parts, partSum);
    // The number of audio input parts is not in the data; it comes from the model both when
    // writing and when checking.
    append(nodes, multi.audioInputParts, multi.getAudioInputPartSum());
    nodes.push_back(&arpeggio.common);
    append(nodes, arpeggio.parts, partSum);
    return nodes;
}

Nodes systemNodes(SystemParameterModel& system)
{
    Nodes nodes{&system.system};
    append(nodes, system.audioInputParts, system.getAudioInputPartSum());
    nodes.push_back(&system.master);
    append(nodes, system.microTunings, system.getMicroTuningSum());
    nodes.push_back(&system.sequencer);
    append(nodes, system.quickSetups, system.getQuickSetupSum());
    return nodes;
}

void writeAll(ContSrv::Data& data, const Nodes& nodes)
{
    for (ModelSrv::ModelPart* node : nodes)
        writeNodeImage(data, *node);
}

} // namespace

void writeMultiContent(ContSrv::Data& data, CoreModel& models)
{
    const unsigned partSum = models.getMultiModel().getPartSum();
    writeAll(data, multiHead(models.getMultiModel()));
    data.write(&partSum, 1);
    writeAll(data, multiRest(models, partSum));
}

bool isMultiContent(ContSrv::Data& data, CoreModel& models)
{
    auto& multi = models.getMultiModel();
    data.seekPayload(0);
    unsigned partSum = 0;
    // The order of the tests matters: the stored number is compared with the model's before
    // multiRest takes pointers to that many parts. With 16 parts in the model, a content with 8
    // passes and one with 17 is refused.
    const bool isWhole = skipSections(data, multiHead(multi)) && data.read(&partSum, 1) == 1
                         && partSum <= multi.getPartSum() && skipSections(data, multiRest(models, partSum));
    // Goes back to the start, because readMultiContent reads from the current position.
    data.seekPayload(0);
    return isWhole;
}

void readMultiContent(ContSrv::Data& data, CoreModel& models)
{
    auto& multi = models.getMultiModel();
    auto& arpeggio = models.getArpeggioModel();
    NodeImageReader reader(models, data);
    reader.readNode(multi.common);
    reader.readReverb();
    reader.readChorus();
    reader.readMultiInsertion();
    reader.readNode(multi.masterEq);
    reader.readMasterEffect(multi.masterEffect);
    unsigned partSum = 0;
    data.read(&partSum, 1);
    // Parts beyond the stored number keep the values they had.
    for (unsigned part = 0; part < partSum; ++part)
        reader.readPart(multi.parts[part]);
    for (auto& part : multi.audioInputParts)
        reader.readNode(part);

    auto& reflects = arpeggio.commonFlag.param8;
    // The flag is 1 while the arpeggio's common node and parts are read, and 0 afterwards,
    // whatever it was before.
    reflects.setValue(1, ArpeggioCommonFlagParam8::kReflect, false);
    reader.readNode(arpeggio.common);
    for (unsigned part = 0; part < partSum; ++part)
        reader.readNode(arpeggio.parts[part]);
    reflects.setValue(0, ArpeggioCommonFlagParam8::kReflect, false);
}

void writeSystemContent(ContSrv::Data& data, SystemParameterModel& system)
{
    writeAll(data, systemNodes(system));
}

bool readSystemContent(ContSrv::Data& data, CoreModel& models)
{
    auto& system = models.getSystemModel();
    const Nodes nodes = systemNodes(system);
    data.seekPayload(0);
    // Walks through all sections before the first one is read, so a content that is cut off leaves
    // the settings unchanged.
    const bool isWhole = skipSections(data, nodes);
    data.seekPayload(0);
    if (!isWhole)
        return false;

    NodeImageReader reader(models, data);
    for (ModelSrv::ModelPart* node : nodes)
        reader.readNode(*node);
    return true;
}

} // namespace CMA
