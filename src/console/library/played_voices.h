#pragma once

#include <functional>
#include <vector>

#include "com/api.h"
#include "console/device/part_programs.h"
#include "memapi/editor_interface.h"

class NamedValues;
struct EditorCore;
struct ModeImages;

// Parts go on with the voice that they have when another one takes its place in the user's banks, since people may have
// edited it. Only its name follows.
class KV_API PlayedVoices {
public:
    explicit PlayedVoices(EditorCore& core);

    // These answer what "write" does, which puts others in the places of these voices. The parts that play them count
    // as edited then.
    bool replace(const ProgramOfPart& program, const std::function<bool()>& write);
    bool replace(std::vector<ProgramOfPart> programs, bool byTransfer, const std::function<bool()>& write);

    bool isOtherVersion(int part, const VoiceSlot& place); // than is stored here in the place that the part plays
    void rename(const ProgramOfPart& program, const QString& before, const QString& name);

private:
    std::vector<ModeImages*> soundsBeside(bool voiceMode);
    std::vector<ModeImages*> soundsBeside();
    bool isPlayed(const ProgramOfPart& program); // in any of them, or heard
    void markPlayers(const ProgramOfPart& program, const ModeImages& before, const ModeImages& now, bool voiceMode,
                     bool byTransfer);

    EditorCore& m_core;
    NamedValues& m_memory;
};
