#pragma once

#include <array>

#include <QByteArray>

class MainEditorIEditorExtensions;
class ZebIMemAPI;

std::array<int, 3> programOfPart(ZebIMemAPI& memory, int part); // with the bank in front

// What a part plays, edits and what it is compared with included.
class SavedPart {
public:
    // What people choose anew. An arpeggio type can bring a voice with it.
    enum class Choice { Voice, ArpeggioType };

    SavedPart(ZebIMemAPI& memory, int part, Choice choice = Choice::Voice);
    void restore(MainEditorIEditorExtensions& window) const;

private:
    void restoreProgram() const;

    ZebIMemAPI& m_memory;
    const int m_part;
    const Choice m_choice;
    const bool m_isVoiceMode;
    const bool m_hasAllArpeggios; // else those of the part
    std::array<int, 3> m_program;
    int m_isEdited;
    QByteArray m_voice;
    QByteArray m_comparedVoice;
    // Of the part, or in voice mode of all.
    QByteArray m_settings;
    QByteArray m_arpeggio;
    QByteArray m_comparedSettings;
    QByteArray m_comparedArpeggio;
};
