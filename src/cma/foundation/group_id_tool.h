#pragma once

#include <vector>

#include "com/api.h"

namespace CMA {

// Where a message came from, as the output group of what it changes.
namespace MessageSource {
enum : unsigned { Sequencer = 3, MidiIn = 4, Arpeggio = 10, Editor = 12, Requester = 18, Host = 27 };
}

// Who causes a change of the model. It decides what the change sends.
namespace OutputGroup {
enum : unsigned {
    // Below are the sources of messages.
    FirstInside = 36,
    Edit = 37,
    Silent = 38,     // jobs: nothing goes out
    FollowUp = 39,   // what the model changes by itself after another change
    Answer = 40,     // a request of the device: the value goes out, but nothing counts as edited
    VoiceStore = 41, // a part's settings go into its voice, which is stored then
    ProgramChange = 42,
};
}

// Knows the current output group and those that it interrupts.
class KV_API GroupIdManagementTool {
public:
    unsigned currentGroupId() const { return m_current.id; }
    // Whether changes go out. What follows a change that sends nothing, such as a received one, sends nothing either,
    // whichever group it belongs to. Only answers do.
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
