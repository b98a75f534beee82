#pragma once

#include "content_service/server.h"

namespace ContSrv {

// The content server of an editor. Contents of other instruments are not converted yet.
class StationServer : public Server {
public:
    StationServer(EvtSrv::EventPortManager* manager, unsigned int multiSum, unsigned int mixingVoiceLimit,
                  const char* presetDirectory, const char* userDirectory)
        : Server(manager, multiSum, mixingVoiceLimit, 0, 1, 0, 0, 0, presetDirectory, userDirectory, true)
    {
    }
};

} // namespace ContSrv
