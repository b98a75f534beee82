#pragma once

#include "cma/client/client_interface.h"
#include "cma/jobs/voice_init_jobs.h"
#include "console/assistants/zeb_assistant.h"
#include "content_service/work.h"

// Runs the device model's jobs, and reads and writes the contents of single voices. Banks count as in
// CMA::voiceBankSelTable; whatever a job refuses answers false.
class CZebJobAssistant {
public:
    CZebJobAssistant(CMA::Assistant& model, ContSrv::Work& work, EvtSrv::EventPortManager& events);

    bool reflectMulti(int number);
    bool reflectPresetMulti(int number, bool wait);
    bool reflectInitialMulti(int number, bool wait);
    // Makes one multi of the contents another one, and plays it.
    bool storeMultiAs(int source, int target);

    // A flag that is not 0 chooses a part, an audio input, an element or a key.
    bool initMix(bool all, bool gm, bool common, const char partFlags[16], const char audioInputFlags[2]);
    bool initNormalVoice(int part, bool all, bool withWave, bool common, const char elementFlags[8]);
    bool initDrumVoice(int part, bool all, bool withWave, bool common, const char keyFlags[73]);

    // Only into banks of the user's.
    bool storePartVoice(int part, int bankIndex, int number);
    bool storeVoice(int bankIndex, int number);
    bool renameVoice(const std::string& name, int bankIndex, int number); // all else of it stays

    // A voice without contents reads as nothing, and writing nothing removes it. What is no voice, or a voice of
    // another kind than the bank's, is not written.
    bool readContent(ByteImage& data, int bankIndex, int number);
    bool writeContent(const char* name, const ByteImage& data, int bankIndex, int number);

private:
    bool fitsBank(ContSrv::Data& voice, int bankIndex);

    CMA::JobTools& m_tools;
    ContSrv::Work& m_work;
    CMA::ModelInterface m_client;
    CMA::JobVoiceInitNormal* m_initNormalVoice;
    CMA::JobVoiceInitDrum* m_initDrumVoice;
};
