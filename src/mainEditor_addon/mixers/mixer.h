#pragma once

#include <functional>

#include <QFrame>

#include "com/api.h"
#include "mainEditor_addon/foundation/widget_filters.h"

class MixerStrip;
class QLabel;
class Selection;
class ViewHost;
class ZebIMemAPI;

// A mixer, as the main window works with it. There are three kinds, each in a small form, for the view with a page, and
// in a large form. Each form can be wide or narrow. Functions for something that a kind lacks do nothing.
class KV_API Mixer : public QFrame {
    Q_OBJECT

public:
    enum class Kind { Parts, Voice, AudioInputs };
    enum class Form { Small, Large };

    static Mixer* create(Kind kind, Form form, ViewHost& window); // a hidden child of the window

    Kind kind() const { return m_kind; }
    Form form() const { return m_form; }

    void attach(ZebIMemAPI& memory);
    void refresh(); // reads names again, which report no changes

    // Show what is selected in the main window. Clicks in the mixer ask the window to select something else.
    void setMultiCommon();
    void setPart(int part); // in the mixer of the audio inputs, an input
    void setFocusSelect();  // gives the keyboard focus to what is selected

    void stretch(bool wide);
    virtual void voiceMode(bool) {}
    void multiCompareMode(bool on);
    void voiceCompareMode(bool on);
    void voiceLibraryOpen(int part, bool open); // marks the part whose voice is chosen
    void multiLibraryOpen(bool open);

    ViewHost& mainWindow() const { return m_window; }

    // The part's lamp for received notes.
    void updateNoteOn(int part, bool on);
    void noteStatusClear(int part);
    void takeNotes(const Mixer& other); // takes over the held notes of a mixer of the same kind

protected:
    Mixer(Kind kind, Form form, ViewHost& window);

    MixerStrip* strip(int part) const; // null when there is no such part

    ViewHost& m_window;
    QList<MixerStrip*> m_strips; // the strip of the whole multi, then those of the parts

private:
    void followSelection();
    void showWidth();
    void cover(bool on, const QColor& color, const QRect& area);

    const Selection& m_selection;
    const Kind m_kind;
    const Form m_form;
    bool m_wide;
    QLabel* m_cover; // covers what can't be edited during a compare
    KeyBlock m_keyBlock;
};
