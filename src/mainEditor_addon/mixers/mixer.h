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

// A mixer, as the main window works with it. There are three kinds, each in a small form, for the view with a
// page, and a large one. Both can be wide or narrow. What a kind lacks does nothing.
class KV_API Mixer : public QFrame {
    Q_OBJECT

public:
    enum class Kind { Parts, Voice, AudioInputs };
    enum class Form { Small, Large };

    static Mixer* create(Kind kind, Form form, ViewHost& window); // a hidden child of the window

    Kind kind() const { return m_kind; }
    Form form() const { return m_form; }

    void attach(ZebIMemAPI& memory);
    void refresh(); // texts that are no values

    // What is selected, as it is in the main window, which is asked to select what people choose here.
    void setMultiCommon();
    void setPart(int part); // or the audio input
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
    void takeNotes(const Mixer& other); // of the same kind

protected:
    Mixer(Kind kind, Form form, ViewHost& window);

    MixerStrip* strip(int part) const; // null when there is no such part

    ViewHost& m_window;
    QList<MixerStrip*> m_strips; // that of the whole multi, then the parts

private:
    void followSelection();
    void showWidth();
    void cover(bool on, const QColor& color, const QRect& area);

    const Selection& m_selection;
    const Kind m_kind;
    const Form m_form;
    bool m_wide;
    QLabel* m_cover; // over what cannot be edited during a compare
    KeyBlock m_keyBlock;
};
