/*
 * Starts jobs of the device model and turns their results into a plain yes or no, and moves the
 * content of single voices between the store and byte buffers. Most jobs go through m_client; the
 * two that initialize voices are looked up once, when the object is built, and called directly.
 * Contents are found by a number made from the bank index and the place in the bank. Data are
 * checked against their bank before they replace a stored voice.
 */
#include "console/assistants/job_assistant.h"

#include "cma/assistant/assistant.h"
#include "cma/job_tools/job_tools.h"
#include "cma/job_tools/voice_content.h"
#include "cma/model_updaters/temporary_core_model.h"
#include "cma/tables/parameter_indexes.h"

namespace {

// The device model always has these jobs.
template <class Job> Job* findJob(CMA::Assistant& model, CMA::JobEvent event)
{
    // Job must be the type that belongs to the event: at(0) throws if nothing receives the event,
    // and the cast gives null if the first receiver is of another type.
    std::vector<CMA::JobReceiver*> receivers;
    model.getJobReceiver(event, receivers);
    return dynamic_cast<Job*>(receivers.at(0));
}

// Flag i becomes bit i, and anything but 0 counts as set: the flags 1, 0, 1 give 1 + 4 = 5.
unsigned mask(const char* flags, int count)
{
    unsigned bits = 0;
    for (int i = 0; i < count; ++i)
        bits |= unsigned(flags[i] != 0) << i;
    return bits;
}

} // namespace

CZebJobAssistant::CZebJobAssistant(CMA::Assistant& model, ContSrv::Work& work, EvtSrv::EventPortManager& events)
    : m_tools(*model.getJobTools()), m_work(work), m_client(&events),
      m_initNormalVoice(findJob<CMA::JobVoiceInitNormal>(model, CMA::EvtTyp_JobVoiceInit_Normal)),
      m_initDrumVoice(findJob<CMA::JobVoiceInitDrum>(model, CMA::EvtTyp_JobVoiceInit_Drum))
{
}

bool CZebJobAssistant::reflectMulti(int number)
{
    // The store and the additional model get the new number before the job runs, and keep it if
    // the job refuses.
    m_work.setCurrentMultiNumber(ContSrv::ContType_Multi, number);
    m_tools.getAdditionalModel().multi.param8.setValue(number, CMA::AdditionalMultiParam8::kProgramNumber, true);
    return m_client.reflectMulti(number, true) == CMA::JOB::Success;
}

bool CZebJobAssistant::reflectPresetMulti(int number, bool wait)
{
    return m_client.reflectPresetMulti(number, wait) == CMA::JOB::Success;
}

bool CZebJobAssistant::reflectInitialMulti(int number, bool wait)
{
    return m_client.reflectInitialMulti(number, wait) == CMA::JOB::Success;
}

bool CZebJobAssistant::storeMultiAs(int source, int target)
{
    // Source and target must differ, because the target is removed before the source is played. A
    // target that is already empty is fine.
    const auto removed = m_work.removeContent(ContSrv::ContType_Multi, target);
    if (removed != ContSrv::ContSrvResult_Success && removed != ContSrv::ContSrvResult_Empty)
        return false;
    if (!reflectMulti(source))
        return false;
    // Stores what reflectMulti() has just put into the model, so the source must be played first.
    // A job that reports NotExecuted counts as a success here.
    const CMA::JOB::Result stored = m_client.storeMix(target, true, true);
    return stored == CMA::JOB::Success || stored == CMA::JOB::NotExecuted;
}

bool CZebJobAssistant::initMix(bool all, bool gm, bool common, const char partFlags[16], const char audioInputFlags[2])
{
    return m_client.jobMixInit(all, gm, common, mask(partFlags, 16), mask(audioInputFlags, 2)) == CMA::JOB::Success;
}

bool CZebJobAssistant::initNormalVoice(int part, bool all, bool withWave, bool common, const char elementFlags[8])
{
    return m_initNormalVoice->initialize(part, all, withWave, common, mask(elementFlags, 8)) == CMA::JOB::Success;
}

bool CZebJobAssistant::initDrumVoice(int part, bool all, bool withWave, bool common, const char keyFlags[73])
{
    // 73 keys are too many for the bits of an unsigned, so this job gets an array instead of a
    // mask.
    std::array<bool, 73> keys;
    for (std::size_t key = 0; key < keys.size(); ++key)
        keys[key] = keyFlags[key] != 0;
    return m_initDrumVoice->initialize(part, all, withWave, common, keys.size(), keys.data()) == CMA::JOB::Success;
}

bool CZebJobAssistant::storePartVoice(int part, int bankIndex, int number)
{
    return CMA::isUserBank(bankIndex) && m_client.storeMixVoice(part, bankIndex, number) == CMA::JOB::Success;
}

bool CZebJobAssistant::storeVoice(int bankIndex, int number)
{
    // The mixing bank is refused here, while storePartVoice() has no such exception. The banks are
    // checked first, so no job starts for a wrong one.
    return CMA::isUserBank(bankIndex) && bankIndex != CMA::mixingVoiceBank
           && m_client.storeVoice(bankIndex, number) == CMA::JOB::Success;
}

bool CZebJobAssistant::renameVoice(const std::string& name, int bankIndex, int number)
{
    const unsigned voice = CMA::JobTools::getVoiceContentNumber(bankIndex, number);
    std::unique_ptr<ContSrv::Data> content = m_tools.loadContent(ContSrv::ContType_Voice, voice);
    const std::unique_ptr<CMA::TemporaryCoreModel> models(m_tools.createTemporaryModel());
    std::string text;
    // The name stands both in the data of the voice and in the catalog. The new data are stored
    // last in this chain, so a failure in an earlier step leaves the stored voice as it was.
    if (!content || !CMA::renameVoiceContent(*content, *models, name)
        || m_tools.getVoiceContentName(voice, text) != CMA::JOB::Success
        || m_tools.storeContent(ContSrv::ContType_Voice, voice, std::move(content)) != CMA::JOB::Success)
        return false;
    // "Piano:Layer:Old" becomes "Piano:Layer:New". Without a colon, rfind() gives npos, which plus
    // 1 is 0, so the whole text is replaced.
    text.replace(text.rfind(':') + 1, std::string::npos, name); // behind its categories
    return m_work.setContentName(ContSrv::ContType_Voice, voice, text, false) == ContSrv::ContSrvResult_Success;
}

bool CZebJobAssistant::readContent(ByteImage& data, int bankIndex, int number)
{
    data.clear();
    const unsigned voice = CMA::JobTools::getVoiceContentNumber(bankIndex, number);
    ContSrv::DataFile* file = m_tools.openContentDataFile(ContSrv::ContType_Voice, voice, ContSrv::OpenMode_Read);
    if (!file)
        return true;
    const std::unique_ptr<ContSrv::Data> content(m_tools.catchContentData(file));
    // Closes the file before the content is checked, so that it is closed on failure, too.
    m_tools.closeContentDataFile(file);
    if (!content)
        return false;
    data.assign(content->getPayload(), content->getPayload() + content->getSize());
    return true;
}

// Data from elsewhere can be anything. The bank of the mixing voices holds normal voices and drum voices.
bool CZebJobAssistant::fitsBank(ContSrv::Data& voice, int bankIndex)
{
    const std::optional<CMA::VoiceType> type = CMA::typeOfVoiceContent(voice, m_tools);
    if (!type)
        return false;
    // Place 0 stands for its whole bank. Drum voices fit only drum banks and other voices only the
    // rest, except in the mixing bank, which takes both.
    return bankIndex == CMA::mixingVoiceBank
           || (*type == CMA::VoiceType_Drum)
                  == CMA::JobTools::isDrumVoiceContent(CMA::JobTools::getVoiceContentNumber(bankIndex, 0));
}

bool CZebJobAssistant::writeContent(const char* name, const ByteImage& data, int bankIndex, int number)
{
    const unsigned voice = CMA::JobTools::getVoiceContentNumber(bankIndex, number);
    // The results of the removals are not looked at, so clearing a place that is already blank
    // succeeds as well.
    if (data.empty()) {
        if (bankIndex == CMA::mixingVoiceBank)
            m_work.removeMixingVoice(ContSrv::ContType_Multi, 0, number);
        else
            m_work.removeContent(ContSrv::ContType_Voice, voice);
        return true;
    }
    auto content = std::make_unique<ContSrv::Data>(data.size());
    content->write(data.data(), data.size());
    // Has to come before storing, so that refused data leave the old voice in place.
    if (!fitsBank(*content, bankIndex))
        return false;
    if (m_tools.storeContent(ContSrv::ContType_Voice, voice, std::move(content)) != CMA::JOB::Success)
        return false;
    // Sets the name as it is given, without adding categories as renameVoice() does. A failure
    // here doesn't change the result, since the voice is already stored.
    m_work.setContentName(ContSrv::ContType_Voice, voice, name, false);
    return true;
}
