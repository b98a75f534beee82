#pragma once

#include <QByteArray>

#include "console/assistants/zeb_assistant.h"

class EditorMemory;

// What tells whether two sounds are the same. Empty where there is nothing.

QByteArray hashOf(const QByteArray& image);
QByteArray hashOfSettings(EditorMemory& memory);
QByteArray hashOfSettingsOfVoiceMode(EditorMemory& memory); // which a multi has by itself

// Of a stored voice, by what a device tells of it: one that was only there and back is the same.
QByteArray hashOfVoice(EditorMemory& memory, const ByteImage& voice);

// By all bytes of their files, as older versions had it.
QByteArray hashOfFile(const ByteImage& voice);
QByteArray hashOfBankOfFiles(EditorMemory& memory, int bank);

QByteArray hashOfUserVoices(EditorMemory& memory); // but for those of the mixing, by their files
