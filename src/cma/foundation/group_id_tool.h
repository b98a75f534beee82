#pragma once

#include <vector>

#include "com/api.h"

namespace CMA {

// Where a message came from. In most cases, this number is also the output group of the changes that it makes.
namespace MessageSource {
enum : unsigned { Sequencer = 3, MidiIn = 4, Arpeggio = 10, Editor = 12, Requester = 18, Host = 27 };
}

// Who causes a change of the model. It decides what the change sends.
namespace OutputGroup {
enum : unsigned {
    // Numbers below this one are message sources.
    FirstInside = 36,
    Edit = 37,
    Silent = 38,     // jobs: nothing is sent
    FollowUp = 39,   // changes that the model makes by itself after another change: nothing is sent
    Answer = 40,     // answers to requests of the device: the value is sent, but nothing counts as edited
    VoiceStore = 41, // a part's settings are copied into its voice before it is stored
    ProgramChange = 42,
};
}

// Knows the current output group and the groups that it interrupts.
class KV_API GroupIdManagementTool {
public:
    unsigned currentGroupId() const { return m_current.id; }
    // Whether changes are sent. Answer always sends. Message sources, Silent and FollowUp never do. Any other group
    // sends if the group that it interrupts does.
    bool isSending() const { return m_current.isSending; }
    void pushGroupId(unsigned id);
    // Returns to the interrupted group, if there is one.
    void popGroupId();

private:
    struct Group {
        unsigned id;
        bool isSending;
    };
    Group m_current{OutputGroup::Edit, true};
    std::vector<Group> m_interrupted;
};

// Makes an output group current as long as it lives.
class OutputGroupScope {
public:
    OutputGroupScope(GroupIdManagementTool& tool, unsigned id) : m_tool(tool) { m_tool.pushGroupId(id); }
    ~OutputGroupScope() { m_tool.popGroupId(); }
    OutputGroupScope(const OutputGroupScope&) = delete;
    OutputGroupScope& operator=(const OutputGroupScope&) = delete;

private:
    GroupIdManagementTool& m_tool;
};

} // namespace CMA
