#include "mainEditor_addon/element_pages/ElementOscillatorPitch.h"

ElementOscillatorPitch::ElementOscillatorPitch(MainEditorIEditorExtensions* window) : CElementEditor(window) {}

void ElementOscillatorPitch::showWaveLibraryMark(bool) {}
