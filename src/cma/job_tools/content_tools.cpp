/*
 * Gives jobs access to stored contents through the content service: their numbers, names, data
 * files and mixing voices. Numbers are computed here from bank and program, and the service's
 * results are translated into JOB results by the small helpers at the top. A content is replaced
 * by opening its file, catching the data, releasing them and closing the file, in that order;
 * loadContent and storeContent wrap these steps so that an opened file is closed again on either
 * outcome.
 */
#include "cma/job_tools/job_tools.h"
#include "cma/tables/parameter_indexes.h"
#include "content_service/work.h"
#include "system_service/debug.h"

namespace CMA {

namespace {

constexpr unsigned firstUserArpeggio = 0x2000;

// Every result but success turns into the one failure that the caller picked, so the service's own
// reason is not passed on.
JOB::Result successOr(JOB::Result failure, ContSrv::_ContSrvResult result)
{
    return result == ContSrv::ContSrvResult_Success ? JOB::Success : failure;
}

// A content without a name counts as a success.
JOB::Result nameResult(ContSrv::_ContSrvResult result)
{
    return result == ContSrv::ContSrvResult_Empty ? JOB::Success : successOr(JOB::Failure, result);
}

// Keeps a voice that isn't there (NotHandled) apart from a real error (ContentError), so that
// callers can treat the two differently.
JOB::Result mixingVoiceResult(ContSrv::_ContSrvResult result)
{
    return result == ContSrv::ContSrvResult_NothingThere ? JOB::NotHandled : successOr(JOB::ContentError, result);
}

} // namespace

unsigned JobTools::getVoiceContentNumber(unsigned bank, unsigned char program)
{
    const BankSelect& select = voiceBankSelTable.at(bank);
    return getVoiceContentNumber(select.msb, select.lsb, program);
}

// Reads the bank and program that the part has in the live multi. The part is used as an index as
// it is, not modulo 16 as in getVoiceModel, so it must exist.
unsigned JobTools::getPlayedVoiceNumber(unsigned part)
{
    const auto& voice = getMultiModel().parts[part].voice;
    return getVoiceContentNumber(voice.getValue(PartVoice::kBankSelectMsb), voice.getValue(PartVoice::kBankSelectLsb),
                                 voice.getValue(PartVoice::kProgramNumber));
}

unsigned JobTools::getPerfContentNumber(unsigned char, unsigned char lsb, unsigned char program)
{
    // Multis are numbered without gaps, 128 to a bank, counted from the first bank in the table:
    // the next LSB with program 5 gives 133. An LSB below the first bank's would wrap round to a
    // huge number.
    return (lsb - multiBankSelTable[0].lsb) * 128 + program;
}

unsigned JobTools::getPerfContentNumber(unsigned bank, unsigned char program)
{
    const BankSelect& select = multiBankSelTable.at(bank);
    return getPerfContentNumber(select.msb, select.lsb, program);
}

bool JobTools::isDrumVoiceContent(unsigned number)
{
    // Takes the number apart again into bank MSB and LSB; the program in the lowest byte is
    // shifted out.
    return isDrumVoiceBank(number >> 16, number >> 8);
}

JOB::Result JobTools::getVoiceContentName(unsigned number, std::string& name)
{
    return nameResult(m_work.getContentName(ContSrv::ContType_Voice, number, name));
}

JOB::Result JobTools::getWaveformContentName(unsigned number, unsigned kind, std::string& name)
{
    if (kind > 1)
        return JOB::InvalidArgument;
    const auto type = kind == 0 ? ContSrv::ContType_PresetWaveform : ContSrv::ContType_Waveform;
    return nameResult(m_work.getContentName(type, number, name));
}

JOB::Result JobTools::getArpeggioContentName(unsigned number, unsigned kind, std::string& name)
{
    if (kind > 1)
        return JOB::InvalidArgument;
    const auto type = kind == 0 ? ContSrv::ContType_PresetArpeggio : ContSrv::ContType_Arpeggio;
    return nameResult(m_work.getContentName(type, number, name));
}

JOB::Result JobTools::getArpeggioContentName(unsigned number, std::string& name)
{
    // Parts count preset and user arpeggios in one range, while the service counts each kind from
    // 0. So 0x1FFF is preset 0x1FFF, and 0x2003 is user arpeggio 3.
    return number < firstUserArpeggio ? getArpeggioContentName(number, 0, name)
                                      : getArpeggioContentName(number - firstUserArpeggio, 1, name);
}

std::string JobTools::getContentName(VoiceParameterModel& voice)
{
    using namespace VoiceCommonParam8;
    const auto category = [&](unsigned index) { return voice.common.param8.getValue(index); };
    std::string name = voice.common.name.getString();
    // The categories go into the local copy, so the voice in the model keeps its plain name.
    m_work.addCategoryString(name, category(kVoiceCategory1Main), category(kVoiceCategory1Sub),
                             category(kVoiceCategory2Main), category(kVoiceCategory2Sub));
    return name;
}

JOB::Result JobTools::setVoiceContentName(unsigned number, VoiceParameterModel& voice)
{
    return successOr(JOB::Failure, m_work.setContentName(ContSrv::ContType_Voice, number, getContentName(voice), true));
}

JOB::Result JobTools::setVoiceContentName(unsigned number, std::string name, unsigned main1, unsigned sub1,
                                          unsigned main2, unsigned sub2)
{
    m_work.addCategoryString(name, main1, sub1, main2, sub2);
    return successOr(JOB::Failure, m_work.setContentName(ContSrv::ContType_Voice, number, name, true));
}

JOB::Result JobTools::setPerformanceContentName(unsigned number)
{
    const auto& common = getMultiModel().common;
    return setPerformanceContentName(number, common.name.getString(), common.param8.getValue(0),
                                     common.param8.getValue(1));
}

JOB::Result JobTools::setPerformanceContentName(unsigned number, std::string name, unsigned main, unsigned sub)
{
    // A performance has only one pair of categories here, so this value fills the places of the
    // second pair.
    constexpr unsigned none = 0xFFFFFFFF;
    m_work.addCategoryString(name, main, sub, none, none);
    return successOr(JOB::Failure, m_work.setContentName(ContSrv::ContType_Performance, number, name, true));
}

JOB::Result JobTools::setTemplateName(unsigned number)
{
    return setTemplateName(number, getMultiModel().common.name.getString());
}

// Unlike voices and performances, a template gets its name without categories, and it is filed
// under ContType_Multi.
JOB::Result JobTools::setTemplateName(unsigned number, const std::string& name)
{
    return successOr(JOB::Failure, m_work.setContentName(ContSrv::ContType_Multi, number, name, true));
}

JOB::Result JobTools::getLastSampleVoiceNumber(unsigned group, unsigned& number)
{
    return successOr(JOB::Failure, m_work.getLastSampleVoice(group, number));
}

ContSrv::DataFile* JobTools::openContentDataFile(const char* path, unsigned openMode)
{
    // An empty path counts as a file that can't be opened. The path itself must not be null, since
    // its first character is read.
    return *path ? m_work.openDataFile(path, openMode) : nullptr;
}

ContSrv::DataFile* JobTools::openContentDataFile(ContSrv::_ContType type, unsigned number, unsigned openMode)
{
    std::string path;
    m_work.getDataFilePath(type, number, path);
    UDebug::dumpDummy("++ Open Content File's Path = %s\n", path.c_str());
    // If no path was filled in, it is still empty here, and the other overload returns null.
    return openContentDataFile(path.c_str(), openMode);
}

// Lets a null file through, so the result of opening can be passed in unchecked. Releasing has no
// such check and needs a file that was opened.
ContSrv::Data* JobTools::catchContentData(ContSrv::DataFile* file)
{
    return file ? file->openData() : nullptr;
}

JOB::Result JobTools::releaseContentData(ContSrv::DataFile* file, ContSrv::Data* data)
{
    return successOr(JOB::FileError, file->closeData(data));
}

JOB::Result JobTools::closeContentDataFile(ContSrv::DataFile* file)
{
    return successOr(JOB::FileError, m_work.closeDataFile(file));
}

std::unique_ptr<ContSrv::Data> JobTools::loadContent(ContSrv::_ContType type, unsigned number)
{
    std::string path;
    m_work.getDataFilePath(type, number, path);
    return loadContent(path.c_str());
}

std::unique_ptr<ContSrv::Data> JobTools::loadContent(const char* path)
{
    ContSrv::DataFile* file = openContentDataFile(path, ContSrv::OpenMode_Read);
    if (!file)
        return nullptr;
    // The caller owns the data from here on, so they outlive the file, which is closed before they
    // are looked at. Data of size 0 are deleted on return, and the caller gets null as for a
    // missing content.
    std::unique_ptr<ContSrv::Data> data(catchContentData(file));
    closeContentDataFile(file);
    return data && data->getSize() > 0 ? std::move(data) : nullptr;
}

JOB::Result JobTools::storeContent(ContSrv::_ContType type, unsigned number, std::unique_ptr<ContSrv::Data> data)
{
    ContSrv::DataFile* file = openContentDataFile(type, number, ContSrv::OpenMode_Write);
    if (!file)
        return JOB::FileError;
    // Ownership passes to the file here. If the file could not be opened, the data are deleted
    // together with the parameter instead.
    const JOB::Result released = releaseContentData(file, data.release());
    const JOB::Result closed = closeContentDataFile(file);
    // The file is closed even if releasing failed, and the earlier failure is the one reported.
    return released == JOB::Success ? closed : released;
}

JOB::Result JobTools::checkWaveformContent(unsigned number)
{
    ContSrv::WaveformFile* file = m_work.openWaveformFile(number, ContSrv::OpenMode_Read);
    if (!file)
        return JOB::FileError;
    // Opening the file is not enough: the content counts as present only if its data can be
    // opened, too. They are deleted again at once.
    const std::unique_ptr<ContSrv::Data> data(file->openWaveformData());
    m_work.closeWaveformFile(file);
    return data ? JOB::Success : JOB::FileError;
}

ContSrv::WaveformFile* JobTools::openWaveformDataFile(unsigned number, unsigned openMode)
{
    return m_work.openWaveformFile(number, openMode);
}

ContSrv::WaveformData* JobTools::catchWaveformData(ContSrv::WaveformFile* file)
{
    return file ? file->openWaveformData() : nullptr;
}

JOB::Result JobTools::releaseWaveformData(ContSrv::WaveformFile* file, ContSrv::WaveformData* data)
{
    // Waveform files and their data pass as ordinary content files here, but opening and closing
    // have calls of their own in the service.
    return releaseContentData(file, data);
}

JOB::Result JobTools::closeWaveformDataFile(ContSrv::WaveformFile* file)
{
    return successOr(JOB::FileError, m_work.closeWaveformFile(file));
}

JOB::Result JobTools::copyMixingVoice(ContSrv::_ContType type1, unsigned number1, unsigned voice1,
                                      ContSrv::_ContType type2, unsigned number2, unsigned voice2)
{
    const auto result = m_work.copyMixingVoice(type1, number1, voice1, type2, number2, voice2);
    // Lack of space is picked out before the general translation, which would turn it into
    // ContentError. Only this case sends the request that tells the user.
    if (result != ContSrv::ContSrvResult_NoMixingVoiceSpace)
        return mixingVoiceResult(result);
    m_messages.sendBdaRequest19();
    return JOB::NoSpace;
}

JOB::Result JobTools::copyMixingVoiceAll(ContSrv::_ContType type1, unsigned number1, ContSrv::_ContType type2,
                                         unsigned number2)
{
    return copyMixingVoice(type1, number1, ContSrv::ContentNumber_All, type2, number2, ContSrv::ContentNumber_All);
}

JOB::Result JobTools::removeMixingVoice(ContSrv::_ContType type, unsigned number, unsigned voice)
{
    return mixingVoiceResult(m_work.removeMixingVoice(type, number, voice));
}

JOB::Result JobTools::checkMixingVoiceStoreSpace(bool notify)
{
    unsigned used = 0;
    unsigned maximum = 0;
    // Counts the mixing voices of all multis together, because they share one limit. With a
    // maximum of 128, 127 used still leave room and 128 do not.
    const auto result = m_work.getMixingVoiceSum(ContSrv::ContType_Multi, ContSrv::ContentNumber_All, used, maximum);
    if (result != ContSrv::ContSrvResult_Success)
        return JOB::ContentError;
    if (used < maximum)
        return JOB::Success;
    if (notify)
        m_messages.sendBdaRequest19();
    return JOB::NoSpace;
}

JOB::Result JobTools::checkPresenceOfMixVoiceContent(unsigned number)
{
    ContSrv::_ContentInfo information;
    // Only whether the service can describe the voice matters; the information itself is dropped.
    return successOr(JOB::ContentError, m_work.getContentInformation(ContSrv::ContType_Voice, number, information));
}

void JobTools::setCurrentMultiNumber(unsigned number)
{
    m_work.setCurrentMultiNumber(ContSrv::ContType_Multi, number);
}

} // namespace CMA
