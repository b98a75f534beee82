#pragma once

#include <string>
#include <vector>

#include "content_service/content_types.h"
#include "system_service/event_port.h"

namespace ContSrv {

class ContentLibrary;

// The operations that the content server and its clients share. They find contents, with their names and files, by type
// and number.
class KV_API Interface : public EvtSrv::EventPort {
public:
    explicit Interface(EvtSrv::EventPortManager* manager) : EventPort(manager) {}

    // Convert a content's number into its file name, and back. ContentNumber_Void: no such file name.
    virtual _ContSrvResult createDataFilename(_ContType type, unsigned int number, std::string& name);
    virtual unsigned int getContentNumberFromFilename(_ContType type, const char* name);
    // For ports that follow added and removed voices. The library never calls these functions.
    virtual void updateVoiceIncrease(unsigned int, unsigned int) {}
    virtual void updateVoiceDecrease(unsigned int) {}
    virtual bool queryHook() { return false; }
    virtual void setClientPortIndex(unsigned int) {}

    // Success: the content exists. Empty: it is an empty place of the user's. NothingThere: there is no such number,
    // and record and name are not filled.
    _ContSrvResult getContentInformation(_ContType type, unsigned int number, _ContentInfo& information);
    _ContSrvResult getContentName(_ContType type, unsigned int number, std::string& name);
    // All contents of a type: the factory's, then the user's, both by number.
    _ContSrvResult getContentInfoList(_ContType type, std::vector<_ContentInfo>& list);
    _ContSrvResult getFilename(_ContType type, unsigned int number, std::string& path);
    // Removes one content, or all with ContentNumber_All, but none of the factory's. NothingThere: there was nothing to
    // remove. For a multi, the result is Success even then.
    _ContSrvResult removeContent(_ContType type, unsigned int number);

protected:
    // Null: there is no content server.
    virtual ContentLibrary* getLibrary() = 0;
};

} // namespace ContSrv
