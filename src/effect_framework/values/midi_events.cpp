/*
 * Keeps the state at the start of a block and a list of changes, and finds the state at a sample
 * by replaying changes on a copy. beginBlock() fixes which changes count, and finishBlock()
 * applies these to the starting state and removes them. Messages must come in order of time,
 * because the replay stops at the first later one.
 */
#include "effect_framework/values/midi_events.h"

#include <algorithm>
#include <utility>

std::vector<int> JMidiEvent::State::heldNotesFromLowest() const
{
    std::vector<int> notes = heldNotes;
    std::ranges::sort(notes);
    return notes;
}

void JMidiEvent::midiMessageAt(int status, int data1, int data2, int time)
{
    // Drops the channel, so all channels share one state: 0x93 is treated as 0x90.
    m_changes.push_back({status & 0xF0, data1 & 0x7F, data2 & 0x7F, time});
}

void JMidiEvent::finishBlock()
{
    const auto end = m_changes.begin() + static_cast<std::ptrdiff_t>(m_blockLimit);
    for (auto change = m_changes.begin(); change != end; ++change)
        apply(*change, m_blockStart);
    m_changes.erase(m_changes.begin(), end);
    m_blockLimit = 0;
}

JMidiEvent::State JMidiEvent::stateAt(int time) const
{
    State state = m_blockStart;
    for (std::size_t index = 0; index < m_blockLimit && m_changes[index].time <= time; ++index)
        apply(m_changes[index], state);
    return state;
}

JMidiEvent::State JMidiEvent::latestState() const
{
    State state = m_blockStart;
    for (const Change& change : m_changes)
        apply(change, state);
    return state;
}

bool JMidiEvent::notesChanged(int time)
{
    // Only the states at the two calls are compared: a lone note that is released and pressed
    // again with the same velocity in between is no change.
    const State before = std::exchange(m_lastAsked, stateAt(time));
    return before.velocities != m_lastAsked.velocities || before.heldNotes != m_lastAsked.heldNotes;
}

int JMidiEvent::nextChange(int time) const
{
    for (std::size_t index = 0; index < m_blockLimit; ++index)
        if (m_changes[index].time > time)
            return m_changes[index].time;
    return -1;
}

void JMidiEvent::apply(const Change& change, State& state)
{
    constexpr int allNotesOff = 123;
    switch (change.status) {
    case 0x80:
    case 0x90: {
        const int velocity = change.status == 0x90 ? change.data2 : 0;
        state.velocities[change.data1] = static_cast<std::uint8_t>(velocity);
        // Removing the note first keeps it from being listed twice, and moves a note that is
        // pressed again to the end.
        std::erase(state.heldNotes, change.data1);
        if (velocity > 0)
            state.heldNotes.push_back(change.data1);
        break;
    }
    case 0xB0:
        state.controllers[change.data1] = static_cast<std::uint8_t>(change.data2);
        if (change.data1 == allNotesOff) {
            state.velocities.fill(0);
            state.heldNotes.clear();
        }
        break;
    case 0xE0:
        // 0x40 and 0 give 0x2000, the centre.
        state.pitchBend = change.data2 << 7 | change.data1;
        break;
    default:
        break;
    }
}
