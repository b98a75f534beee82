#pragma once

#include "cma/client/client_interface.h"
#include "cma/jobs/voice_init_jobs.h"
#include "console/assistants/zeb_assistant.h"
#include "content_service/work.h"

// Runs the device model's jobs, and reads and writes the contents of single voices. Banks count as in
// CMA::voiceBankSelTable. All operations return false if their job refuses.
class CZebJobAssistant {
public:
    CZebJobAssistant(CMA::Assistant& model, ContSrv::Work& work, EvtSrv::EventPortManager& events);

    bool reflectMulti(int number);
    bool reflectPresetMulti(int number, bool wait);
    bool reflectInitialMulti(int number, bool wait);
    // Copies the stored multi `source` over the stored multi `target`, and plays it.
    bool storeMultiAs(int source, int target);

    // A flag that is not 0 chooses a part, an audio input, an element or a key.
    bool initMix(bool all, bool gm, bool common, const char partFlags[16], const char audioInputFlags[2]);
    bool initNormalVoice(int part, bool all, bool withWave, bool common, const char elementFlags[8]);
    bool initDrumVoice(int part, bool all, bool withWave, bool common, const char keyFlags[73]);

    // These only store into user banks.
    bool storePartVoice(int part, int bankIndex, int number);
    bool storeVoice(int bankIndex, int number);
    bool renameVoice(const std::string& name, int bankIndex, int number); // changes nothing else of the voice

    // A place without a voice gives empty data; writing empty data removes the voice. Data that are no voice, or one of
    // a type that the bank doesn't take, are refused.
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
