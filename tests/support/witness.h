#pragma once

#include <map>
#include <string>

#include <QByteArray>
#include <QStringList>

class EditorMemory;
class SimulatedUnit;

// Remembers what the user owns, in the editor and in a unit, and names everything that a step has changed. A test lists
// what the step may change:
//
//     Witness witness(memory, &unit);
//     chooseVoice(part);
//     EXPECT_EQ(witness.changesBut({"multi/parts/3/*", "voices/3", "document", "unit/voices/3"}), "");
//
// Parts count from 0, banks and programs as in VoiceSlot. The names are
//     "multi/parts/3/eq", "arpeggio/common/param8", "voices/3", and so on  what plays in multi mode
//     "voice mode/multi/reverb/param16", "voice mode/voices/0"             the same of voice mode
//     "user voices/8:127", "favorites/0:5", "settings/microTunings/0/name", "preferences"
//     "muted/3", "solo", "bypass/reverb"
//     "undo", "redo", "document", "edited/voices/3", "edited/multi"        whether there is a step or a mark
//     "unit/mode", "unit/multi/37 03", "unit/voices/3", "unit/voice mode", "unit/settings/00 20",
//     "unit/user voices/8:127", "unit/muted", "unit/solo", "unit/bypass"   what the unit has
//     "unit/stored/multi", "unit/stored/settings"                          and what it keeps when it is off
class Witness {
public:
    explicit Witness(EditorMemory& editor, SimulatedUnit* unit = nullptr);

    // Returns the names of everything that has changed since the last call, or since the witness was made, one on each
    // line. An allowed name may contain "*". Something new, such as the first voice of voice mode, is no change.
    std::string changesBut(const QStringList& allowed);
    std::string changes() { return changesBut({}); }
    static bool isNamed(const QString& name, const QStringList& patterns);

    using Known = std::map<QString, QByteArray>;
    const Known& known() const { return m_known; } // at the last call

private:
    Known look();

    EditorMemory& m_editor;
    SimulatedUnit* m_unit;
    Known m_known;
};
