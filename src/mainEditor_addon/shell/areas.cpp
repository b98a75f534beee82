/*
 * Arranges the mixer, the navigation frame with the page, and the library in the window, either at
 * once or by sliding. m_editView and m_libraryShown hold the state that is aimed at; they change
 * before a slide starts, and the looks and positions are derived from them. During a slide the
 * real widgets are hidden and labels with their pictures move instead, driven by a timer. Both
 * ways end in settle(), which clears the slide, calls arrange() and removes the pictures. The
 * window's functions at the end create mixers on demand, pass requests on to the areas and
 * exchange the page.
 */
#include "mainEditor_addon/shell/areas.h"

#include <algorithm>
#include <utility>

#include "include/shared_constants.h"
#include "mainEditor_addon/keyboard_panel/Keyboard.h"
#include "mainEditor_addon/navigation/TreeAndInfo.h"
#include "mainEditor_addon/page_base/CEditor.h"
#include "mainEditor_addon/shell/main_window.h"
#include "utilities/edit/line_edit.h"
#include "utilities/fonts.h"
#include "widgets/buttons/COnOffButton.h"

namespace {

// Widths in pixels. With the gap of 6, the navigation frame stands at 296, 499 or 811.
enum Width { SmallMixer = 290, NarrowMixer = 493, WideMixer = 805 };
constexpr int mixerHeight = 522;
constexpr int top = 3;
constexpr QPoint mixerPlace(0, 21);
constexpr int gap = 6;
constexpr int libraryLeft = NarrowMixer + gap;
// In the edit view the frame stands at 296, which puts the page at 296 + 203 = 499. That is also
// libraryLeft, so a library covers the page and leaves the left part of the frame free.
constexpr QPoint pagePlace(203, 0);
constexpr int speed = 2; // pixels in a millisecond
constexpr int slideStep = 10;
constexpr QRect navigationRect(811, 3, 718, 540);

enum SwitchPicture { Resting, Moving };

} // namespace

Areas::Areas(MainEditorIEditorExtensions& window, const Views& views, Libraries& libraries)
    : m_window(window), m_views(views), m_libraries(libraries), m_navigationFrame(&window), m_mixerPicture(&window),
      m_navigationPicture(&window), m_libraryPicture(&window)
{
    m_navigationFrame.setGeometry(navigationRect);
    m_navigationFrame.setAutoFillBackground(true);
    for (QLabel* picture : {&m_mixerPicture, &m_navigationPicture, &m_libraryPicture}) {
        // Keeps the picture in place when moveSlide() makes the label narrower, so that it is cut
        // off at the right.
        picture->setAlignment(Qt::AlignLeft | Qt::AlignTop);
        picture->hide();
    }
    m_slideTimer.setInterval(slideStep);
    connect(&m_slideTimer, &QTimer::timeout, this, &Areas::moveSlide);
}

// Selected audio inputs come before the mode: their mixer is taken in the voice mode as well.
Mixer::Kind Areas::mixerKind() const
{
    if (m_window.selection().mixerArea() == Selection::AudioInputMixers)
        return Mixer::Kind::AudioInputs;
    return m_window.selection().voiceMode() ? Mixer::Kind::Voice : Mixer::Kind::Parts;
}

// Goes by the settled look, so during a slide it gives the form that will stand at its end. The
// mixer may be created by this call.
Mixer& Areas::shownMixer() const
{
    return m_window.mixer(mixerKind(), settledLook().form);
}

Areas::MixerLook Areas::settledLook() const
{
    if (m_editView)
        return {Mixer::Form::Small, SmallMixer, false};
    return m_libraryShown ? MixerLook{Mixer::Form::Large, NarrowMixer, false}
                          : MixerLook{Mixer::Form::Large, WideMixer, true};
}

// The mixer's look while something slides over it or off it.
Areas::MixerLook Areas::slidingLook() const
{
    if (m_slide.area == AreaLibrary)
        return m_editView ? settledLook() : MixerLook{Mixer::Form::Large, WideMixer, true};
    if (m_libraryShown)
        return {Mixer::Form::Large, NarrowMixer, false};
    // m_editView has its new value already. On the way in, the large mixer is still there to be
    // covered; on the way out, the small form is stretched to the full width and uncovered.
    return {m_editView ? Mixer::Form::Large : Mixer::Form::Small, WideMixer, true};
}

Mixer& Areas::showMixer(const MixerLook& look)
{
    Mixer& shown = m_window.mixer(mixerKind(), look.form);
    shown.stretch(look.wide);
    shown.resize(look.width, mixerHeight);
    shown.show();
    // The list is read after mixer() was called, so it includes one that was just created.
    for (Mixer* mixer : m_views.mixers)
        if (mixer != &shown)
            mixer->hide();
    return shown;
}

void Areas::arrange()
{
    if (isSliding() || !m_window.isVisible())
        return; // the areas are arranged when the slide ends, or when the window is shown
    const MixerLook look = settledLook();
    showMixer(look);
    m_navigationFrame.move(look.width + gap, top);
    // The frame is hidden only when a library is open beside the mixer without the edit view.
    m_navigationFrame.setVisible(m_editView || !m_libraryShown);
    if (m_page)
        m_page->setVisible(m_editView && !m_libraryShown);
    if (LibrarySuperClass* library = m_libraries.current()) {
        // A library that is not shown waits at the right edge of the window, where its slide
        // begins.
        library->move(m_libraryShown ? libraryLeft : m_window.width(), top);
        library->setVisible(m_libraryShown);
    }
}

void Areas::shift(bool on, Area area)
{
    if (area != AreaEditor && area != AreaLibrary)
        return;
    const bool isKept = area == AreaEditor && m_isViewKept;
    bool& shown = area == AreaEditor ? m_editView : m_libraryShown;
    // While something slides, even a request that changes nothing goes on to settle(), so the
    // slide is cut short.
    if (!isSliding() && (on == shown || isKept))
        return;
    shown = on;
    // A library that was to leave after the slide is put away now, because the step that would
    // have started its own slide is not reached.
    if (std::exchange(m_slide.libraryOutNext, false))
        m_libraryShown = false;
    settle();
    m_window.setFocus();
}

// Starts a slide if the request changes something. While another one runs, a request to hide the
// library is remembered and any other is dropped.
void Areas::slide(bool on, Area area)
{
    if (isSliding()) {
        m_slide.libraryOutNext |= !on && area == AreaLibrary;
    } else if (area == AreaLibrary && on != m_libraryShown) {
        m_libraryShown = on;
        startSlide(area, on);
    } else if (area == AreaEditor) {
        // While a waveform or an arpeggio is chosen, its page stays beside the library.
        const bool needsPage = m_libraries.current(LibraryKind::Wave) || m_libraries.current(LibraryKind::Arpeggio);
        if (on == m_editView || m_isViewKept || needsPage) {
            // The request is refused, so the button is set back to the state that still holds.
            showEditSwitch(Resting);
        } else {
            NS_Utilities::acceptTypedText();
            m_editView = on;
            startSlide(area, on);
        }
    }
}

// from is the left end of the way and to the right end, whatever the direction; moveSlide() turns
// it round by means of in.
void Areas::startSlide(Area area, bool in)
{
    m_slide.area = area;
    m_slide.in = in;
    if (area == AreaEditor) {
        m_slide.from = SmallMixer + gap;
        m_slide.to = m_libraryShown ? libraryLeft : WideMixer + gap;
        showEditSwitch(Moving);
    } else {
        m_slide.from = libraryLeft;
        m_slide.to = m_window.width();
        if (LibrarySuperClass* library = m_libraries.current())
            library->move(in ? m_slide.to : m_slide.from, top);
        // With a library beside the mixer the hidden frame stood at 499. It must be at its place
        // for the open view, 296 or 811, before its picture is taken.
        m_navigationFrame.move((m_editView ? SmallMixer : WideMixer) + gap, top);
        m_window.updateMenuEnable();
        if (!in)
            m_window.setFocus();
    }
    showPictures();
    // Paints the pictures at once, before the clock starts, so that the time taken to prepare them
    // doesn't shorten the visible slide.
    m_window.repaint();
    m_slide.time.start();
    m_slideTimer.start();
}

void Areas::showPictures()
{
    m_window.restartUpdate(); // without updates, the pictures would be empty
    if (m_page)
        m_page->setVisible(m_slide.area == AreaLibrary || !m_libraryShown);
    const auto replace = [](QWidget& widget, QLabel& picture) {
        // The picture has to be taken before the widget is hidden. As each label is raised in
        // turn, the library ends up above the navigation, and that above the mixer.
        picture.setPixmap(widget.grab());
        picture.setGeometry(widget.geometry());
        picture.raise();
        picture.show();
        widget.hide();
    };
    replace(showMixer(slidingLook()), m_mixerPicture);
    replace(m_navigationFrame, m_navigationPicture);
    if (LibrarySuperClass* library = m_libraries.current())
        replace(*library, m_libraryPicture);
}

void Areas::moveSlide()
{
    // The way follows the elapsed time and not the number of ticks, so late ticks don't slow the
    // slide. From 296 to 811 are 515 pixels, about 258 ms. After 100 ms the way is 200, and the
    // left edge is at 611 when sliding in and at 496 when sliding out.
    const int way = static_cast<int>(std::min<qint64>(speed * m_slide.time.elapsed(), m_slide.to - m_slide.from));
    const int left = m_slide.in ? m_slide.to - way : m_slide.from + way;
    if (m_slide.area == AreaEditor)
        m_navigationPicture.move(left, top);
    else
        m_libraryPicture.move(left, top);
    // The mixer's picture ends one gap before the moving edge. In the edit view a library doesn't
    // reach the small mixer, which keeps its width.
    if (m_slide.area == AreaEditor || !m_editView)
        m_mixerPicture.resize(std::min<int>(left - gap, WideMixer), mixerHeight);
    if (way < m_slide.to - m_slide.from)
        return;

    // Must be worked out before settle(), which resets the area.
    const bool takesFocus = m_slide.area == AreaEditor || !m_slide.in;
    settle();
    if (takesFocus)
        m_window.setFocus();
    // Possible only after settle(), because slide() would merely note the request again while
    // something is sliding.
    if (std::exchange(m_slide.libraryOutNext, false) && m_libraries.current())
        slide(false, AreaLibrary);
}

void Areas::settle()
{
    m_slideTimer.stop();
    // Has to come before arrange(), which does nothing during a slide.
    m_slide.area = AreaNone;
    m_libraries.markOpening(false);
    if (!m_libraryShown)
        m_libraries.drop();
    showEditSwitch(Resting);
    // The widgets are put in place while the pictures still cover them, so no gap shows between
    // the two.
    arrange();
    for (QLabel* picture : {&m_mixerPicture, &m_navigationPicture, &m_libraryPicture}) {
        picture->hide();
        picture->clear();
    }
}

void Areas::showEditSwitch(int picture)
{
    COnOffButton& button = m_views.navigation->editSwitch();
    button.setChecked(m_editView);
    button.setCurrentImage(picture);
    m_window.setInfoText(
        &button, QStringLiteral("Edit Mode Switch\n  %1 Edit Mode\n  %2+%3")
                     .arg(m_editView ? "Part" : "Mix", SharedConstants::kModifierText, m_editView ? "Right" : "Left"));
}

CEditor* Areas::page() const
{
    return m_page;
}

void Areas::setPage(CEditor* page)
{
    if (m_page) {
        m_page->hide();
        emit m_page->replaced();
    }
    m_page = page;
    if (!page)
        return;
    // Qt hides a widget when its parent changes, so the visibility is set again further down.
    page->setParent(&m_navigationFrame);
    page->move(pagePlace);
    page->lower();
    page->setVisible(m_editView && !m_libraryShown);
    page->setUpdatesEnabled(true);
}

// The window's own functions.

// Makes a mixer when it is first shown, since few users need all six.
Mixer& MainEditorIEditorExtensions::mixer(Mixer::Kind kind, Mixer::Form form)
{
    // This copy is taken before the new mixer joins the list. Its first entry, used at the end, is
    // therefore an older mixer of the same kind and not the new one.
    const QList<Mixer*> ofKind = m_views.mixersOf(kind);
    if (const auto made = std::ranges::find(ofKind, form, &Mixer::form); made != ofKind.end())
        return **made;

    Mixer* mixer = Mixer::create(kind, form, *this);
    m_views.mixers += mixer;
    mixer->move(mixerPlace);
    mixer->stackUnder(m_views.keyboard);
    NS_Utilities::adjustFont(mixer);
    if (m_memory)
        mixer->attach(*m_memory);
    if (isComparing())
        m_comparison.showIn(*mixer);
    if (!ofKind.isEmpty())
        mixer->takeNotes(*ofKind.first());
    return *mixer;
}

void MainEditorIEditorExtensions::screenShift(bool on, Area area)
{
    m_areas.shift(on, area);
}

void MainEditorIEditorExtensions::screenSlide(bool on, Area area)
{
    m_areas.slide(on, area);
}

// The hold on the view is released first, since slide() would refuse the change otherwise.
void MainEditorIEditorExtensions::editMode()
{
    m_areas.setViewKept(false);
    screenSlide(true, AreaEditor);
}

void MainEditorIEditorExtensions::mixerMode()
{
    m_areas.setViewKept(false);
    screenSlide(false, AreaEditor);
}

void MainEditorIEditorExtensions::cancel()
{
    cancelCompare();
    if (LibrarySuperClass* library = m_libraries.current())
        library->cancel();
}

void MainEditorIEditorExtensions::cancelLibrary()
{
    screenShift(false, AreaLibrary);
}

void MainEditorIEditorExtensions::edit(CEditor* page, bool keepsLibrary)
{
    if (!keepsLibrary)
        m_libraries.close();
    CEditor* shown = m_areas.page();
    if (page == shown)
        return;
    // Done before setPage(), which hides the old page and announces that it was replaced.
    if (shown)
        m_information.clearIfInside(*shown);
    m_areas.setPage(page);
}
