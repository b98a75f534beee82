#pragma once

#include <optional>
#include <set>
#include <string>

#include "bulk-dump-assistant/bda/bulkexecuter.h"
#include "content_service/content_types.h"

namespace ContSrv {
class Work;
}

namespace BDA {

struct ContentOfFileDump {
    std::string name; // as shown in lists
    Frame data;       // empty if the device has no content
    bool operator==(const ContentOfFileDump&) const = default;
};
// Nothing if the data are damaged.
KV_API std::optional<ContentOfFileDump> getContentOfFileDump(ConstBytes data);
KV_API Frame getDataOfFileDump(const ContentOfFileDump& content);

// Whole stored contents, each with its name. Received ones wait until an end block stores them all.
class BulkExecuterFileDump : public BulkExecuter {
public:
    BulkExecuterFileDump(ExecuterState& state, ContSrv::Work& work) : BulkExecuter(state, 0), m_work(work) {}

    BDAErr setBulkDumpMessage(ConstBytes data) override;

private:
    struct FileDumpBuffer {
        ContSrv::_ContType type;
        unsigned number;
        Frame data;
    };
    struct MixingVoices {
        unsigned used = 0;
        unsigned maximum = 0;
    };

    BDAErr getBulkDumpMessageImplement(Frame& frame) override;
    BDAErr readFileDump(Frame& data);

    ContSrv::_ContType getContentsType() const;
    unsigned getContentsNumber() const;
    std::string getPath(ContSrv::_ContType type, unsigned number);

    BDAErr removeOtherMixingVoices();
    BDAErr writeFileDumps();
    BDAErr writeFileDump(const FileDumpBuffer& dump, MixingVoices& mixingVoices);
    BDAErr removeContent(const FileDumpBuffer& dump, MixingVoices& mixingVoices);

    ContSrv::Work& m_work;
    std::vector<FileDumpBuffer> m_received;
    // The files of the mixing voices that have come with a dump of the whole memory. At the end of this dump, all other
    // mixing voices are removed.
    std::set<std::string> m_broughtMixingVoices;
};

} // namespace BDA
