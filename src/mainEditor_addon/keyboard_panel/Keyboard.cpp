#include "mainEditor_addon/keyboard_panel/Keyboard.h"

Keyboard::Keyboard(QWidget* parent, MainEditorIEditorExtensions*) : CBgFrame(parent) {}
Keyboard::~Keyboard() = default;
void Keyboard::setMemAPI(ZebIMemAPI&) {}
void Keyboard::receiveNoteOn(int, int, int) {}
void Keyboard::receiveNoteOff(int, int, int) {}
void Keyboard::allNoteOff() {}
bool Keyboard::isMidiMonitorOn() const { return false; }
void Keyboard::setMidiMonitorOn(bool) {}
bool Keyboard::canInitializeDrumKey(const QPoint&) { return false; }
void Keyboard::initializeDrumKey() {}
void Keyboard::initializeDrumKeyWithWave() {}
void Keyboard::setPart(int) {}
void Keyboard::voiceMode(bool) {}
void Keyboard::compareMode(bool) {}
void Keyboard::phraseLibraryOpen(bool) {}
