#pragma once

#include <vector>

#include "content_service/data_file.h"
#include "content_service/interface.h"
#include "content_service/waveform_file.h"

namespace ContSrv {

// The device model's access to the stored contents. Every call looks for the content server by its name. If there is
// none, the result is NothingThere. Every change is written at once, so the flags "sync" have no effect. Only the
// catalogs wait between postponeConfig() and sync().
//
// Voice numbers are bank select MSB x 65536 + LSB x 256 + program. 0x3F3C00 to 0x3F3C0F are the mixing
// voices of the current multi.
class KV_API Work : public Interface {
public:
    Work(EvtSrv::EventPortManager* manager, const char* serverName);

    _ContSrvResult getVersionValue(unsigned char& version);
    // 1: a project file is being loaded or saved.
    int getLoadSaveFlag();

    _ContSrvResult setContentName(_ContType type, unsigned int number, const std::string& name, bool sync);
    // Writes the category codes in front of the name. A code is main category x 16 + sub category. 0xFFFFFFFF: no
    // category.
    void addCategoryString(std::string& name, unsigned int main1, unsigned int sub1, unsigned int main2,
                           unsigned int sub2);
    _ContSrvResult setContentFavoriteFlag(_ContType type, unsigned int number, _ContFavoriteFlag flag, bool sync);
    _ContSrvResult clearContentFavoriteFlag(_ContType type, unsigned int number, bool sync);

    _ContSrvResult getDataFilePath(_ContType type, unsigned int number, std::string& path);
    // Null: the file is missing or can't be written. closeDataFile() deletes the object.
    DataFile* openDataFile(const std::string& path, unsigned int openMode);
    _ContSrvResult closeDataFile(DataFile* file, int type = 0);
    WaveformFile* openWaveformFile(unsigned int number, unsigned int openMode);
    _ContSrvResult closeWaveformFile(WaveformFile* file);

    // Mixing voices belong to a multi. type: ContType_Multi. number: the multi. voice: a part from 0 to 15, the voice's
    // content number, or ContentNumber_All.
    _ContSrvResult setCurrentMultiNumber(_ContType type, unsigned int number);
    unsigned int getMixingVoiceNumber(_ContType type, unsigned int number, unsigned int part);
    _ContSrvResult getMixingVoiceSum(_ContType type, unsigned int number, unsigned int& used, unsigned int& maximum);
    _ContSrvResult getMixingVoiceSumSync(unsigned int& used, unsigned int& maximum);
    // Copying all voices also removes voices of the target multi that the source doesn't have.
    _ContSrvResult copyMixingVoice(_ContType type1, unsigned int number1, unsigned int voice1, _ContType type2,
                                   unsigned int number2, unsigned int voice2);
    _ContSrvResult removeMixingVoice(_ContType type, unsigned int number, unsigned int voice);
    // Does nothing: copyMixingVoice() has finished its copies when it returns.
    _ContSrvResult checkCopyVoiceInMultiStore() { return ContSrvResult_Success; }

    // Finds the last sample voice of a group of 128.
    _ContSrvResult getLastSampleVoice(unsigned int group, unsigned int& number);
    // Only checks that the voice exists: its data already name its waveforms.
    _ContSrvResult setRelatedWaveformFiles(unsigned int number, const std::vector<unsigned int>& waveforms, bool sync);

    // Call it before many contents are stored. Until sync(), only requestOverWriteConfig() writes a changed catalog.
    void postponeConfig();
    _ContSrvResult requestOverWriteConfig(_ContType type);
    _ContSrvResult sync();

    // The device model overrides these functions. The library never calls them.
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
