#pragma once

#include <vector>

#include "content_service/data_file.h"
#include "content_service/interface.h"
#include "content_service/waveform_file.h"

namespace ContSrv {

// The device model's access to the stored contents. It finds the content server under its name at every
// call; without one, every operation answers NothingThere. Whatever changes is stored at once, but
// for postponeConfig, so the flags that ask for it now or later make no difference.
//
// Voice numbers are bank select MSB x 65536 + LSB x 256 + program. 0x3F3C00 to 0x3F3C0F are the mixing
// voices of the current multi.
class KV_API Work : public Interface {
public:
    Work(EvtSrv::EventPortManager* manager, const char* serverName);

    _ContSrvResult getVersionValue(unsigned char& version);
    // 1 while a project file is being loaded or saved.
    int getLoadSaveFlag();

    _ContSrvResult setContentName(_ContType type, unsigned int number, const std::string& name, bool sync);
    // Puts the category codes, main category x 16 + sub category, in front of the name. A category of
    // 0xFFFFFFFF has no code.
    void addCategoryString(std::string& name, unsigned int main1, unsigned int sub1, unsigned int main2,
                           unsigned int sub2);
    _ContSrvResult setContentFavoriteFlag(_ContType type, unsigned int number, _ContFavoriteFlag flag, bool sync);
    _ContSrvResult clearContentFavoriteFlag(_ContType type, unsigned int number, bool sync);

    _ContSrvResult getDataFilePath(_ContType type, unsigned int number, std::string& path);
    // None when the file is absent or cannot be written. closeDataFile deletes it.
    DataFile* openDataFile(const std::string& path, unsigned int openMode);
    _ContSrvResult closeDataFile(DataFile* file, int type = 0);
    WaveformFile* openWaveformFile(unsigned int number, unsigned int openMode);
    _ContSrvResult closeWaveformFile(WaveformFile* file);

    // Mixing voices belong to a multi: type is ContType_Multi, number the multi, voice 0 to 15, the voice's
    // content number or ContentNumber_All.
    _ContSrvResult setCurrentMultiNumber(_ContType type, unsigned int number);
    unsigned int getMixingVoiceNumber(_ContType type, unsigned int number, unsigned int part);
    _ContSrvResult getMixingVoiceSum(_ContType type, unsigned int number, unsigned int& used, unsigned int& maximum);
    _ContSrvResult getMixingVoiceSumSync(unsigned int& used, unsigned int& maximum);
    // Copying all voices makes the target multi's voices those of the source.
    _ContSrvResult copyMixingVoice(_ContType type1, unsigned int number1, unsigned int voice1, _ContType type2,
                                   unsigned int number2, unsigned int voice2);
    _ContSrvResult removeMixingVoice(_ContType type, unsigned int number, unsigned int voice);
    // Copies are complete when copyMixingVoice returns, so none is left to check.
    _ContSrvResult checkCopyVoiceInMultiStore() { return ContSrvResult_Success; }

    // The last sample voice among the 128 of a group.
    _ContSrvResult getLastSampleVoice(unsigned int group, unsigned int& number);
    // A voice's own data name its waveforms; nothing else is kept.
    _ContSrvResult setRelatedWaveformFiles(unsigned int number, const std::vector<unsigned int>& waveforms, bool sync);

    // From here to sync, the list of a changed type is written only when it is asked for: many contents follow.
    void postponeConfig();
    _ContSrvResult requestOverWriteConfig(_ContType type);
    _ContSrvResult sync();

    // Hooks for the device model.
    virtual void markDialogExecuted() {}
    virtual void reflectSystemContent(const char* /*path*/, unsigned int /*keep*/) {}
    virtual void reloadUserWaveforms() {}
    virtual void resendUserArpeggioTypes() {}

protected:
    ContentLibrary* getLibrary() override;

private:
    std::string m_serverName;
};

} // namespace ContSrv
