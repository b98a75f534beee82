#pragma once

#include <string>
#include <vector>

#include "content_service/content_types.h"
#include "system_service/event_port.h"

namespace ContSrv {

class ContentLibrary;

// What the content server and its clients have in common: contents by type and number, their names and
// their files.
class KV_API Interface : public EvtSrv::EventPort {
public:
    explicit Interface(EvtSrv::EventPortManager* manager) : EventPort(manager) {}

    // The file name of a content in its folder, and back: ContentNumber_Void for any other name.
    virtual _ContSrvResult createDataFilename(_ContType type, unsigned int number, std::string& name);
    virtual unsigned int getContentNumberFromFilename(_ContType type, const char* name);
    // A voice was added or removed.
    virtual void updateVoiceIncrease(unsigned int, unsigned int) {}
    virtual void updateVoiceDecrease(unsigned int) {}
    virtual bool queryHook() { return false; }
    virtual void setClientPortIndex(unsigned int) {}

    // Success for a content that exists, Empty for a place of the user's that holds nothing, NothingThere
    // for any other number. The record and the name are filled for the first two.
    _ContSrvResult getContentInformation(_ContType type, unsigned int number, _ContentInfo& information);
    _ContSrvResult getContentName(_ContType type, unsigned int number, std::string& name);
    // All contents of a type: the factory's in their catalog's order, then the user's by number.
    _ContSrvResult getContentInfoList(_ContType type, std::vector<_ContentInfo>& list);
    _ContSrvResult getFilename(_ContType type, unsigned int number, std::string& path);
    // number: one content or ContentNumber_All. Factory contents stay. A multi's place is always there, so
    // removing an empty multi succeeds; other places answer NothingThere.
    _ContSrvResult removeContent(_ContType type, unsigned int number);

protected:
    // Null while there is no content server.
    virtual ContentLibrary* getLibrary() = 0;
};

} // namespace ContSrv
