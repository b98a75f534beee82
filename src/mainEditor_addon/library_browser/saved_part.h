#pragma once

#include <array>

#include <QByteArray>

class MainEditorIEditorExtensions;
class ZebIMemAPI;

// What a part plays, edits and what it is compared with included.
class SavedPart {
public:
    SavedPart(ZebIMemAPI& memory, int part);
    void restore(MainEditorIEditorExtensions& window) const;

private:
    ZebIMemAPI& m_memory;
    const int m_part;
    const bool m_isVoiceMode;
    std::array<int, 3> m_program; // with the bank in front
    int m_isEdited;
    QByteArray m_voice;
    QByteArray m_comparedVoice;
    // Of the part, or in voice mode of all.
    QByteArray m_settings;
    QByteArray m_arpeggio;
    QByteArray m_comparedSettings;
    QByteArray m_comparedArpeggio;
};
