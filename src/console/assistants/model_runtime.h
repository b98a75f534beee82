#pragma once

#include "cma/assistant/assistant.h"
#include "console/assistants/midi_bridges.h"
#include "console/assistants/voice_file.h"
#include "contsrv/station_server.h"
#include "system_service/event_port.h"

// A device model at work with the contents that it loads and stores. It starts no threads.
struct ZebModelRuntime {
    ZebModelRuntime(NamedValues& memory, const char* presetFolder, const char* userFolder)
        : bridge(memory), server(&events, 128, 0, 0, 1, 0, 0, 0, presetFolder, userFolder, true, false),
          model(&events, CMA::CoreModelSpec(), &bridge, nullptr, false), work(*model.getWork())
    {
    }

    EvtSrv::EventPortManager events;
    CEditorSendMessage bridge;
    ContSrv::StationServer server;
    CMA::Assistant model;
    ContSrv::Work& work;
    LastVoiceFile lastVoiceFile;
};
