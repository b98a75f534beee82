#pragma once

#include "mainEditor_addon/page_base/CElementEditor.h"

// An element's oscillator and pitch.
class KV_API ElementOscillatorPitch : public CElementEditor {
    Q_OBJECT

public:
    explicit ElementOscillatorPitch(MainEditorIEditorExtensions* window);

    void showWaveLibraryMark(bool on);
};
