#pragma once

#include <QElapsedTimer>
#include <QLabel>
#include <QPointer>
#include <QTimer>

#include "mainEditor_addon/foundation/view_host.h"
#include "mainEditor_addon/mixers/mixer.h"

class CEditor;
class Libraries;
class MainEditorIEditorExtensions;
struct Views;

// What is shown where in the window. From left to right: a mixer, the navigation pane with the page, and on top of
// both a library, if one is open. They change places at once, or pictures of them slide there.
class Areas : public QObject {
public:
    using Area = ViewHost::Area;
    using enum ViewHost::Area;

    Areas(MainEditorIEditorExtensions& window, const Views& views, Libraries& libraries);

    bool isEditView() const { return m_editView; } // a page is shown beside the mixer
    bool isLibraryShown() const { return m_libraryShown; }
    bool isSliding() const { return m_slide.area != AreaNone; }
    Mixer& shownMixer() const;
    CEditor* page() const;
    QFrame& navigationFrame() { return m_navigationFrame; } // around the navigation pane and the page

    void setPage(CEditor* page);
    void setViewKept(bool on) { m_isViewKept = on; } // while on, the window doesn't switch between mixer and page
    void shift(bool on, Area area);                  // shows or hides the area at once
    void slide(bool on, Area area);                  // lets the area slide in or out
    void arrange();
    void settle(); // ends a slide

private:
    struct MixerLook {
        Mixer::Form form;
        int width;
        bool wide;
    };
    struct Slide {
        Area area = AreaNone; // none: nothing moves
        bool in = false;
        int from = 0;
        int to = 0;
        bool libraryOutNext = false;
        QElapsedTimer time;
    };

    Mixer::Kind mixerKind() const;
    MixerLook settledLook() const;
    MixerLook slidingLook() const;
    Mixer& showMixer(const MixerLook& look);
    void startSlide(Area area, bool in);
    void showPictures();
    void moveSlide();
    void showEditSwitch(int picture);

    MainEditorIEditorExtensions& m_window;
    const Views& m_views;
    Libraries& m_libraries;
    QFrame m_navigationFrame;
    QPointer<CEditor> m_page;
    bool m_editView = false;
    bool m_libraryShown = false;
    bool m_isViewKept = false;
    Slide m_slide;
    QTimer m_slideTimer;
    QLabel m_mixerPicture; // pictures that move in place of the widgets
    QLabel m_navigationPicture;
    QLabel m_libraryPicture;
};
