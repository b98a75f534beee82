#pragma once

#include "contsrv/station_server.h"

// A program passes this when it starts a content server from its command line.
struct ContentServerContext {
    unsigned int reserved[4] = {};
    EvtSrv::EventPortManager* eventPortManager = nullptr;
};

extern "C" {
// Starts a server over the folders in the variables CORDA_KV_EDITOR_PRESET and CORDA_KV_EDITOR_USER. The arguments can
// be --start-local and --load-waveimage. Returns null if there is no memory for it.
KV_API ContSrv::StationServer* libdvnappcs_init(int argc, const char** argv, ContentServerContext* context);
KV_API void libdvnappcs_fin(ContSrv::StationServer* server);
}
