#pragma once

#include <functional>
#include <vector>

#include "com/api.h"
#include "console/device/part_programs.h"
#include "memapi/editor_interface.h"

class NamedValues;
struct EditorCore;
struct ModeImages;

// When a stored voice is replaced, the parts that play it keep the old one, which the user may have edited. When it is
// renamed, they take the new name.
class KV_API PlayedVoices {
public:
    explicit PlayedVoices(EditorCore& core);

    // Calls write(), which stores other voices in the places of these programs, and returns its result. Parts that play
    // one of these programs keep the old voice. If the new one differs, they count as edited.
    bool replace(const ProgramOfPart& program, const std::function<bool()>& write);
    bool replace(std::vector<ProgramOfPart> programs, bool byTransfer, const std::function<bool()>& write);

    // Returns whether the part plays this place, but with another version of the voice than is stored here.
    bool isOtherVersion(int part, const VoiceSlot& place);
    bool isSame(const QByteArray& voice, const QByteArray& other) const; // apart from their names
    void rename(const ProgramOfPart& program, const QString& before, const QString& name);

private:
    std::vector<ModeImages*> soundsBeside(bool voiceMode);
    std::vector<ModeImages*> soundsBeside();
    // Whether a part has this program, in the sound that is heard or in one that is kept.
    bool isPlayed(const ProgramOfPart& program);
    void markPlayers(const ProgramOfPart& program, const ModeImages& before, const ModeImages& now, bool voiceMode,
                     bool byTransfer);

    EditorCore& m_core;
    NamedValues& m_memory;
};
