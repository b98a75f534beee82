#pragma once

#include <optional>

#include <QColor>

class MainEditorIEditorExtensions;
class Mixer;
struct Views;

// Plays the sound from before the edits, to compare it: the whole multi, or the voice of one part. Meanwhile nothing
// can be edited.
class Comparison {
public:
    enum Kind { Mixing, Voice };

    Comparison(MainEditorIEditorExtensions& window, const Views& views) : m_window(window), m_views(views) {}

    bool isRunning() const { return m_isRunning; }
    bool isRunning(Kind kind) const { return m_isRunning && m_kind == kind; }
    QColor color() const; // of the covers over the controls

    void toggle(Kind kind); // starts or ends this kind of compare; if the other kind runs, ends that first
    void end();
    void abort(int part); // ends the compare of this part's voice, but keeps the new voice that the part has got
    void showInMenu() const;
    void showIn(Mixer& mixer) const;

private:
    void change(std::optional<Kind> next);
    void show(bool on);

    MainEditorIEditorExtensions& m_window;
    const Views& m_views;
    Kind m_kind = Mixing; // of the running compare, or the last one
    int m_part = 0;       // the part whose voice is compared
    bool m_isRunning = false;
};
