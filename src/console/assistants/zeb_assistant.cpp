#include "console/assistants/zeb_assistant.h"

#include "cma/tables/parameter_indexes.h"
#include "console/assistants/bulk_assistant.h"
#include "console/assistants/job_assistant.h"
#include "console/assistants/model_runtime.h"
#include "console/content/embedded_content.h"
#include "console/name_map/build_map.h"
#include "console/name_map/named_values.h"
#include "include/note_names.h"

namespace {

constexpr unsigned editorOutputGroup = 37;  // values that the user sets
constexpr unsigned receivedOutputGroup = 7; // values that the device reports
constexpr unsigned arpeggioOutputGroup = 4; // programs that an arpeggio type chooses
constexpr int drumKeySum = 73;

// What the device model sends while this lives is marked as caused by the group.
class OutputFrom {
public:
    OutputFrom(CMA::Assistant& model, unsigned group) : m_model(model) { m_model.suspendOutputMidi(group); }
    ~OutputFrom() { m_model.resumeOutputMidi(); }
    OutputFrom(const OutputFrom&) = delete;
    OutputFrom& operator=(const OutputFrom&) = delete;

private:
    CMA::Assistant& m_model;
};

// For a leaf that stands for a whole block: the text of one of its parameters.
template <class T> bool parameterText(const TMemLeaf& leaf, unsigned parameter, std::string& text)
{
    const auto* block = dynamic_cast<const ModelSrv::ModelParameters<T>*>(leaf.node);
    if (!block || parameter >= block->getElementSum())
        return false;
    text = block->getSpecification().valueToString(parameter, 255, ModelSrv::StringFormat_WithUnit,
                                                   block->getValue(parameter));
    return true;
}

} // namespace

ZebAssistant::ZebAssistant(NamedValues& memory, const char* presetFolder, const char* userFolder)
    : ModelServiceAssistant(memory), m_runtime(std::make_unique<ZebModelRuntime>(memory, presetFolder, userFolder)),
      m_jobs(std::make_unique<CZebJobAssistant>(m_runtime->model, m_runtime->work, m_runtime->events)),
      m_bulk(std::make_unique<CZebBulkAssistant>(m_runtime->model, m_runtime->events, memory))
{
    setEditMode(MultiMode);
    unmuteAllAndReflectMulti(0);
}

ZebAssistant::~ZebAssistant() = default;

CMA::Assistant& ZebAssistant::deviceModel() const
{
    return m_runtime->model;
}

void ZebAssistant::buildMap()
{
    buildAssistantMap(*this, m_runtime->model);
}

bool ZebAssistant::setCurrent(const TMemLeaf& leaf, unsigned value, bool notify)
{
    const OutputFrom editor(m_runtime->model, editorOutputGroup);
    return ModelServiceAssistant::setCurrent(leaf, value, notify);
}

bool ZebAssistant::setString(const TMemLeaf& leaf, const std::string& text)
{
    const OutputFrom editor(m_runtime->model, editorOutputGroup);
    return ModelServiceAssistant::setString(leaf, text);
}

bool ZebAssistant::getNameFromValue(const TMemLeaf& leaf, unsigned value, std::string& name)
{
    if (leaf.index == -1
        && (parameterText<unsigned char>(leaf, value, name) || parameterText<unsigned short>(leaf, value, name)))
        return true;
    return ModelServiceAssistant::getNameFromValue(leaf, value, name);
}

bool ZebAssistant::getParamNodeName(ModelSrv::ModelPart* node, std::string& name)
{
    if (dynamic_cast<CMA::VoiceParameterModel::ElementNode*>(node)) {
        auto* voice = dynamic_cast<CMA::VoiceParameterModel*>(node->getRoot());
        if (voice && voice->getVoiceType() == CMA::VoiceType_Drum) {
            name = "Drum Key " + drumKeyName(node->getId());
            return true;
        }
    }

    const bool found = ModelServiceAssistant::getParamNodeName(node, name);
    if (name == "param8" || name == "param16")
        name.clear();
    else if (name == "common")
        name = "Master";
    else if (name == "insertion")
        name = "Common";
    else if (!name.empty() && !name.starts_with("nBUS") && name[0] >= 'a' && name[0] <= 'z')
        name[0] -= 'a' - 'A';
    return found;
}

int ZebAssistant::partOfVoiceModel(const ModelSrv::ModelPart* block) const
{
    // The topmost parent tells: it is the model of a voice, or something else.
    while (block && block->getParentNode())
        block = block->getParentNode();
    const auto* voice = dynamic_cast<const CMA::VoiceParameterModel*>(block);
    return voice ? static_cast<int>(voice->getPart()) : -1;
}

// Acts as if the bank select had been received, too: a part that takes no program change keeps its bank and program.
// The voice's knob values are only stored, since a knob may stand for the type or the switch of the arpeggio.
void ZebAssistant::receiveProgramChange(int part, const ArpeggioVoice& voice)
{
    const CMA::ActionScope knobsRest(m_runtime->model.getOutputControl().actionState,
                                     CMA::Action::KnobValuesOnlyStored);
    CMA::BankSelectManagementTool& received = m_runtime->model.bankSelectTool(part);
    received.setMsb(voice.msb);
    received.setLsb(voice.lsb);
    m_runtime->model.receiveProgramChange(part, voice.program, arpeggioOutputGroup);
    received.clear();
}

bool ZebAssistant::feedSystemExclusive(int length, const unsigned char* message)
{
    return m_runtime->model.receiveSystemExclusive(length, message, receivedOutputGroup)
           == ModelSrv::ModelResult_Success;
}

bool ZebAssistant::feedBulkDump(int length, const unsigned char* message)
{
    return m_bulk->receiveBulkDump(message, length);
}

void ZebAssistant::setBulkDeviceNumber(int number)
{
    m_bulk->setDeviceNumber(number);
}

bool ZebAssistant::queueBulkRequests(int type)
{
    return m_bulk->queueBulkRequests(type);
}

bool ZebAssistant::queueContentBulkRequest(int bankIndex, int number)
{
    return m_bulk->queueContentBulkRequest(bankIndex, number);
}

void ZebAssistant::clearBulkRequests()
{
    m_bulk->clearRequests();
}

bool ZebAssistant::sendNextBulk()
{
    return m_bulk->sendNextBulk();
}

std::optional<int> ZebAssistant::requestNextBulk()
{
    return m_bulk->requestNextBulk();
}

int ZebAssistant::bulkProgressPercent()
{
    return m_bulk->progressPercent();
}

bool ZebAssistant::sendEmptyBulkDump()
{
    return m_bulk->sendEmptyBulkDump();
}

bool ZebAssistant::isBulkReceiving()
{
    return m_bulk->isReceiving();
}

bool ZebAssistant::reflectPresetMulti(int number, bool wait)
{
    return m_jobs->reflectPresetMulti(number, wait);
}

bool ZebAssistant::reflectInitialMulti(int number, bool wait)
{
    return m_jobs->reflectInitialMulti(number, wait);
}

bool ZebAssistant::copyMultiToCurrent(int source, int target)
{
    return m_jobs->storeMultiAs(source, target);
}

bool ZebAssistant::initMix(bool all, bool gm, bool common, const char partFlags[16], const char audioInputFlags[2])
{
    return m_jobs->initMix(all, gm, common, partFlags, audioInputFlags);
}

bool ZebAssistant::initNormalVoice(int part, bool all, bool withWave, bool common, const char elementFlags[8])
{
    return isPart(part) && m_jobs->initNormalVoice(part, all, withWave, common, elementFlags);
}

bool ZebAssistant::initDrumVoice(int part, bool all, bool withWave, bool common, const char keyFlags[drumKeySum])
{
    return isPart(part) && m_jobs->initDrumVoice(part, all, withWave, common, keyFlags);
}

bool ZebAssistant::storePartVoice(int part, int bankIndex, int number)
{
    return isPart(part) && m_jobs->storePartVoice(part, bankIndex, number);
}

bool ZebAssistant::storeVoice(int bankIndex, int number)
{
    return m_jobs->storeVoice(bankIndex, number);
}

bool ZebAssistant::renameVoice(const std::string& name, int bankIndex, int number)
{
    return m_jobs->renameVoice(name, bankIndex, number);
}

bool ZebAssistant::readContentData(ByteImage& data, int bankIndex, int number)
{
    return m_jobs->readContent(data, bankIndex, number);
}

bool ZebAssistant::writeContentData(const char* name, const ByteImage& data, int bankIndex, int number)
{
    return m_jobs->writeContent(name, data, bankIndex, number);
}
