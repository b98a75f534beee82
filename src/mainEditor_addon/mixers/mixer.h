#pragma once

#include <QFrame>

#include "include/api.h"

class MainEditorIEditorExtensions;
class ZebIMemAPI;

// A mixer, as the main window works with it. There are three kinds, each in a small form, for the view with a
// page, and a large one. Both can be wide or narrow. What a kind lacks does nothing.
class KV_API Mixer : public QFrame {
    Q_OBJECT

public:
    enum class Kind { Parts, Voice, AudioInputs };
    enum class Form { Small, Large };

    static Mixer* create(Kind kind, Form form, MainEditorIEditorExtensions& window); // a hidden child of the window

    virtual void attach(ZebIMemAPI& memory) = 0;
    virtual void refresh() {} // texts that are no values

    // The selection, as the main window has it. It is told of none that people make here, but asked to make it.
    virtual void setMultiCommon() = 0;
    virtual void setPart(int part) = 0; // or the audio input
    virtual void setFocusSelect() = 0;  // gives the keyboard focus to what is selected

    virtual void stretch(bool wide) = 0;
    virtual void voiceMode(bool) {}
    virtual void multiCompareMode(bool on) = 0;
    virtual void voiceCompareMode(bool) {}
    virtual void voiceLibraryOpen(int, bool) {} // marks the part whose voice is chosen
    virtual void multiLibraryOpen(bool) {}

    // The part's lamp for received notes.
    virtual void updateNoteOn(int, bool) {}
    virtual void noteStatusClear(int) {}

protected:
    explicit Mixer(MainEditorIEditorExtensions& window);

    MainEditorIEditorExtensions& m_window;
};
