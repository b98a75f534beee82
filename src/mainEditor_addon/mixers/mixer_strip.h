#pragma once

#include <functional>

#include <QFrame>

#include "mainEditor_addon/mixers/CMixerPartSelect.h"

class CVPopup;
class Mixer;
class ViewHost;
class ZebIMemAPI;

// What all strips of the mixers do: they can be selected, change with the mixer's width, and may have a field that
// opens a library. Which controls a strip has, and in which width, its form says.
class MixerStrip : public QObject {
    Q_OBJECT

public:
    enum Kind { Multi, Part, AudioInput };

    // The frame lies in the mixer. "select" asks the window to select what the strip stands for.
    MixerStrip(Kind kind, const QString& label, QFrame& frame, Mixer& mixer, const std::function<void()>& select);

    QFrame& frame() const { return m_frame; }
    CMixerPartSelect& button() const { return *m_button; }

    void attach(ZebIMemAPI& memory, int part);
    void stretch(bool wide);
    void markLibrary(bool open);
    virtual void refresh() {} // reads names again, which report no changes

protected:
    ZebIMemAPI* memory() const { return m_memory; }

    ViewHost& m_window;

private:
    void showSelection();
    void showSends();

    QFrame& m_frame;
    ZebIMemAPI* m_memory = nullptr; // null until attached
    CMixerPartSelect* m_button;
    CVPopup* m_output;
    bool m_wide = false;
};

QString storedName(const TMemProxy& name);

// Shows one of the two pictures whose names begin with "name". The first in the form is for the wide mixer, the second
// for the narrow one.
void showForWidth(QWidget& owner, const QString& name, bool wide, bool shown = true);
