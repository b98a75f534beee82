#pragma once

#include <optional>

#include <QColor>

class MainEditorIEditorExtensions;
class Mixer;
struct Views;

// Compares what was edited with what it was before: the whole mixing, or the voice of one part. Meanwhile nothing can
// be edited.
class Comparison {
public:
    enum Kind { Mixing, Voice };

    Comparison(MainEditorIEditorExtensions& window, const Views& views) : m_window(window), m_views(views) {}

    bool isRunning() const { return m_isRunning; }
    bool isRunning(Kind kind) const { return m_isRunning && m_kind == kind; }
    QColor color() const; // of the cover over everything

    void toggle(Kind kind); // ends the other one before
    void end();
    void abort(int part); // which has got a new voice, which must stay
    void showInMenu() const;
    void showIn(Mixer& mixer) const;

private:
    void change(std::optional<Kind> next);
    void show(bool on);

    MainEditorIEditorExtensions& m_window;
    const Views& m_views;
    Kind m_kind = Mixing; // of the last one
    int m_part = 0;       // whose voice is compared
    bool m_isRunning = false;
};
