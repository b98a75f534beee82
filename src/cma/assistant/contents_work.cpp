#include "cma/assistant/contents_work.h"

#include "cma/tables/parameter_indexes.h"

namespace CMA {

ContentsWork::~ContentsWork()
{
    if (!m_attached)
        return;
    auto& editor = m_attached->models.getAdditionalModel();
    editor.utility.param8.removeUpdater(&m_powerOnTrigger);
    editor.multi.param8.removeUpdater(&m_currentMulti);
}

void ContentsWork::attach(SystemReflect& systemReflect, UserWaveformReload& waveformReload, OutputControl& output,
                          CoreModelServer& models)
{
    m_attached.emplace(Attached{systemReflect, waveformReload, output.generalState, models});
    auto& editor = models.getAdditionalModel();
    editor.utility.param8.addUpdater(&m_powerOnTrigger);
    editor.multi.param8.addUpdater(&m_currentMulti);
}

void ContentsWork::followPowerOnTrigger(unsigned char, unsigned index)
{
    if (index == AdditionalUtilityParam8::kPowerOnModeTrigger)
        applyPowerOnMode(false);
}

void ContentsWork::followCurrentMulti(unsigned char value, unsigned index)
{
    if (index == AdditionalMultiParam8::kCurrentNumber && m_attached->generalState.isMultiState())
        setCurrentMultiNumber(ContSrv::ContType_Multi, value);
}

void ContentsWork::applyPowerOnMode(bool again)
{
    enum PowerOnMode : unsigned char { Multi, User1, Preset1, GeneralMidi };
    switch (m_attached->models.getSystemModel().system.param8.getValue(SystemParam8::kPowerOnMode)) {
    case Multi:
        return playMulti(again);
    case User1:
        return playVoice(voiceBankSelTable[8], again);
    case Preset1:
        return playVoice(voiceBankSelTable[0], again);
    case GeneralMidi:
        return playVoice(voiceBankSelTable[11], again);
    }
}

void ContentsWork::playMulti(bool again)
{
    using namespace AdditionalMultiParam8;
    if (!m_attached->generalState.isMultiState()) {
        m_attached->generalState.requestMultiState(false);
    } else if (again) {
        auto& multi = m_attached->models.getAdditionalModel().multi.param8;
        const unsigned char number = multi.getValue(kCurrentNumber);
        for (const unsigned index : {kCurrentNumber, kProgramNumber, kMidiOutNumber})
            multi.setValue(number, index, true);
    }
}

void ContentsWork::playVoice(const BankSelect& bank, bool again)
{
    const bool playsVoice = m_attached->generalState.isVoiceState();
    if (playsVoice && !again)
        return;
    // In voice state the program number loads the voice; otherwise the voice is loaded with the new state.
    ModelSrv::ModelParameters<unsigned char>& selection =
        playsVoice
            ? static_cast<ModelSrv::ModelParameters<unsigned char>&>(m_attached->models.getMultiModel().parts[0].voice)
            : m_attached->models.getAdditionalModel().voice.param8;
    selection.setValue(bank.msb, PartVoice::kBankSelectMsb, false);
    selection.setValue(bank.lsb, PartVoice::kBankSelectLsb, false);
    selection.setValue(0, PartVoice::kProgramNumber, playsVoice);
    if (!playsVoice)
        m_attached->generalState.requestVoiceState(false);
}

void ContentsWork::markDialogExecuted()
{
    if (!m_attached)
        return;
    auto& editor = m_attached->models.getAdditionalModel();
    editor.dialogResult.param8.setValue(1, AdditionalDialogResultParam8::kExecute, true);
    editor.flush(0);
}

void ContentsWork::reflectSystemContent(const char* path, unsigned keep)
{
    if (!m_attached)
        return;
    m_attached->systemReflect.reflectSystem(path);
    if (keep)
        return;
    const auto reset = [](ModelSrv::ModelParameters<unsigned char>& parameters, unsigned index) {
        parameters.setValue(parameters.getDefault(index), index, false);
    };
    // The updaters are not notified, so the content service keeps its current multi until one is chosen.
    auto& editor = m_attached->models.getAdditionalModel();
    reset(editor.multi.param8, AdditionalMultiParam8::kCurrentNumber);
    reset(editor.demo.param8, 0);
    for (unsigned index = AdditionalEfBypassParam8::kReverb; index <= AdditionalEfBypassParam8::kMaster; ++index)
        reset(editor.efSwitch.param8, index);
    applyPowerOnMode(true);
}

void ContentsWork::reloadUserWaveforms()
{
    if (m_attached)
        m_attached->waveformReload.checkAllUserWaveforms();
}

void ContentsWork::resendUserArpeggioTypes()
{
    constexpr unsigned short firstUserType = 0x2000;
    if (!m_attached)
        return;
    const GeneralStateManagementTool& state = m_attached->generalState;
    const unsigned partSum = state.isVoiceState() ? 1 : state.isMultiState() || state.isDemoState() ? 16 : 0;
    for (unsigned part = 0; part < partSum; ++part) {
        auto& types = m_attached->models.getArpeggioModel().parts[part].param16;
        for (unsigned index = 0; index < 5; ++index) {
            if (const unsigned short type = types.getValue(index); type >= firstUserType)
                types.setValue(type, index, true);
        }
    }
}

} // namespace CMA
