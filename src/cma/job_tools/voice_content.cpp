#include "cma/job_tools/voice_content.h"

#include "cma/job_tools/job_tools.h"
#include "cma/model_updaters/temporary_core_model.h"
#include "cma/tables/parameter_indexes.h"

namespace CMA {

namespace {

using Nodes = std::vector<ModelSrv::ModelPart*>;

// The number of elements stands between the head and the elements.
struct Layout {
    Layout(CoreModel& models, unsigned part, unsigned elementSum)
    {
        auto& voice = models.getVoiceModel(part);
        auto& multi = models.getMultiModel();
        auto& arpeggio = models.getArpeggioModel();
        head = {&voice.common, &voice.insertion, &multi.reverb, &multi.chorus};
        for (unsigned element = 0; element < elementSum; ++element)
            elements.push_back(&voice.elements[element]);
        tail = {&multi.parts[part].eq, &arpeggio.common, &arpeggio.parts[part]};
        audition = {&voice.audition};
    }

    Nodes head;
    Nodes elements;
    Nodes tail;
    Nodes audition; // voices for samples have none
};

bool isAtEnd(const ContSrv::Data& data)
{
    return data.getPayloadPosition() >= data.getSize();
}

void goToStart(ContSrv::Data& data)
{
    data.seekPayload(0);
}

// Whether all sections are there. Afterwards, the data stand at their start.
bool checkVoiceContent(ContSrv::Data& data, CoreModel& models, unsigned part)
{
    goToStart(data);
    unsigned elementSum = 0;
    const bool isWhole = skipSections(data, Layout(models, part, 0).head) && data.read(&elementSum, 1) == 1
                         && elementSum <= models.getVoiceModels().getElementSum()
                         && skipSections(data, Layout(models, part, elementSum).elements)
                         && skipSections(data, Layout(models, part, 0).tail)
                         && (isAtEnd(data) || skipSections(data, Layout(models, part, 0).audition));
    goToStart(data);
    return isWhole;
}

// Writes sections, new ones or those of the original content. It goes through the original section by section, because
// the original may have another number of elements.
class SectionWriter {
public:
    // If the original is missing or damaged, its sections are written empty.
    SectionWriter(ContSrv::Data& data, const ContSrv::Data* original, CoreModel& models, unsigned part) : m_data(data)
    {
        if (original)
            m_original = *original;
        if (!checkVoiceContent(m_original, models, part))
            m_original.clear();
    }

    void write(ModelSrv::ModelPart& node, bool inScope)
    {
        const unsigned start = m_original.tell();
        ModelSrv::ModelPart* const nodes[] = {&node};
        const bool hasOriginal = skipSections(m_original, nodes);
        if (inScope)
            writeNodeImage(m_data, node);
        else if (hasOriginal)
            m_data.writeBytes(m_original.getData() + start, m_original.tell() - start);
        else
            reserveNodeSection(m_data, node);
    }

    void writeElements(const Nodes& elements)
    {
        const unsigned elementSum = elements.size();
        m_data.write(&elementSum, 1);
        for (ModelSrv::ModelPart* element : elements)
            writeNodeImage(m_data, *element);

        unsigned originalSum = 0;
        m_original.read(&originalSum, 1);
        while (originalSum-- > 0 && skipSection(m_original)) {
        }
    }

private:
    ContSrv::Data& m_data;
    ContSrv::Data m_original;
};

} // namespace

void writeVoiceContent(ContSrv::Data& data, CoreModel& models, unsigned part, const VoiceContentScope& scope,
                       const ContSrv::Data* original)
{
    const unsigned elementSum = models.getVoiceModel(part).common.param8.getValue(VoiceCommonParam8::kNumberOfElement);
    const Layout layout(models, part, elementSum);
    SectionWriter writer(data, original, models, part);
    writer.write(*layout.head[0], true);
    writer.write(*layout.head[1], true);
    writer.write(*layout.head[2], scope.effects);
    writer.write(*layout.head[3], scope.effects);
    writer.writeElements(layout.elements);
    writer.write(*layout.tail[0], scope.effects);
    writer.write(*layout.tail[1], scope.arpeggioCommon);
    writer.write(*layout.tail[2], scope.arpeggioPart);
    writer.write(*layout.audition[0], true);
}

bool readVoiceContent(ContSrv::Data& data, CoreModel& models, unsigned part, const VoiceContentScope& scope,
                      const std::function<void()>& setUpPart)
{
    if (!checkVoiceContent(data, models, part))
        return false;
    auto& voice = models.getVoiceModel(part);
    auto& arpeggio = models.getArpeggioModel();
    NodeImageReader reader(models, data);
    const auto readOrSkip = [&](bool inScope, auto read) {
        if (inScope)
            read();
        else
            skipSection(data);
    };

    reader.readVoiceCommon(voice);
    reader.readVoiceInsertion(voice);
    readOrSkip(scope.effects, [&] { reader.readReverb(); });
    readOrSkip(scope.effects, [&] { reader.readChorus(); });
    unsigned elementSum = 0;
    data.read(&elementSum, 1);
    for (unsigned element = 0; element < elementSum; ++element)
        reader.readVoiceElement(voice.elements[element]);
    if (setUpPart)
        setUpPart();
    readOrSkip(scope.effects, [&] { reader.readNode(models.getMultiModel().parts[part].eq); });

    auto& reflects = arpeggio.commonFlag.param8;
    reflects.setValue(1, ArpeggioCommonFlagParam8::kReflect, false);
    readOrSkip(scope.arpeggioCommon, [&] { reader.readNode(arpeggio.common); });
    readOrSkip(scope.arpeggioPart, [&] { reader.readNode(arpeggio.parts[part]); });
    reflects.setValue(0, ArpeggioCommonFlagParam8::kReflect, false);
    if (isAtEnd(data))
        voice.audition.initialize(false);
    else
        reader.readNode(voice.audition);
    return true;
}

bool renameVoiceContent(ContSrv::Data& data, CoreModel& models, const std::string& name)
{
    if (!checkVoiceContent(data, models, 0))
        return false;
    auto& voice = models.getVoiceModel(0);
    NodeImageReader(models, data).readVoiceCommon(voice);
    voice.common.name.setString(name.c_str(), false);
    goToStart(data);
    writeNodeImage(data, voice.common); // the image is as long as before
    return true;
}

std::optional<VoiceType> typeOfVoiceContent(ContSrv::Data& data, JobTools& tools)
{
    const std::unique_ptr<TemporaryCoreModel> models(tools.createTemporaryModel());
    if (!checkVoiceContent(data, *models, 0))
        return {};
    NodeImageReader(*models, data).readVoiceCommon(models->getVoiceModel(0));
    goToStart(data);
    return VoiceType(models->getVoiceModel(0).getVoiceType());
}

} // namespace CMA
