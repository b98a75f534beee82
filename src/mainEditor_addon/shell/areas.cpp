#include <algorithm>
#include <utility>

#include "include/shared_constants.h"
#include "mainEditor_addon/navigation/TreeAndInfo.h"
#include "mainEditor_addon/page_base/CEditor.h"
#include "mainEditor_addon/shell/main_window.h"
#include "widgets/buttons/COnOffButton.h"

// What is shown where. From left to right: a mixer, the navigation pane with the page, and a library over both.

namespace {

enum Width { SmallMixer = 290, NarrowMixer = 493, WideMixer = 805 };
constexpr int mixerTop = 21;
constexpr int mixerHeight = 522;
constexpr int top = 3;
constexpr int gap = 6;
constexpr int libraryLeft = NarrowMixer + gap;
constexpr QPoint pagePlace(203, 0);
constexpr int speed = 2; // pixels in a millisecond

enum SwitchPicture { Resting, Moving };

} // namespace

Mixer::Kind MainEditorIEditorExtensions::mixerKind() const
{
    if (m_selection.mixerArea() == Selection::AudioInputMixers)
        return Mixer::Kind::AudioInputs;
    return m_selection.voiceMode() ? Mixer::Kind::Voice : Mixer::Kind::Parts;
}

Mixer* MainEditorIEditorExtensions::shownMixer() const
{
    return mixers(mixerKind())[static_cast<std::size_t>(settledLook().form)];
}

MainEditorIEditorExtensions::MixerLook MainEditorIEditorExtensions::settledLook() const
{
    if (m_editView)
        return {Mixer::Form::Small, SmallMixer, false};
    return m_libraryShown ? MixerLook{Mixer::Form::Large, NarrowMixer, false}
                          : MixerLook{Mixer::Form::Large, WideMixer, true};
}

// As it looks while something glides over it or gives it free.
MainEditorIEditorExtensions::MixerLook MainEditorIEditorExtensions::slidingLook() const
{
    if (m_slide.area == AreaLibrary)
        return m_editView ? settledLook() : MixerLook{Mixer::Form::Large, WideMixer, true};
    if (m_libraryShown)
        return {Mixer::Form::Large, NarrowMixer, false};
    return {m_editView ? Mixer::Form::Large : Mixer::Form::Small, WideMixer, true};
}

Mixer& MainEditorIEditorExtensions::showMixer(const MixerLook& look)
{
    Mixer& shown = *mixers(mixerKind())[static_cast<std::size_t>(look.form)];
    shown.stretch(look.wide);
    shown.resize(look.width, mixerHeight);
    shown.show();
    for (const auto& forms : m_mixers)
        for (Mixer* mixer : forms)
            if (mixer != &shown)
                mixer->hide();
    return shown;
}

void MainEditorIEditorExtensions::arrange()
{
    if (m_slide.area != AreaNone)
        return; // its end does it
    const MixerLook look = settledLook();
    showMixer(look);
    m_navigationFrame.move(look.width + gap, top);
    m_navigationFrame.setVisible(m_editView || !m_libraryShown);
    if (m_page)
        m_page->setVisible(m_editView && !m_libraryShown);
    if (m_library) {
        m_library->move(m_libraryShown ? libraryLeft : width(), top);
        m_library->setVisible(m_libraryShown);
    }
}

void MainEditorIEditorExtensions::screenShift(bool on, Area area)
{
    if (area != AreaEditor && area != AreaLibrary)
        return;
    const bool isSliding = m_slide.area != AreaNone;
    const bool blocked = area == AreaEditor && m_modeSwitchByMenu;
    bool& shown = area == AreaEditor ? m_editView : m_libraryShown;
    if (!isSliding && (on == shown || blocked))
        return;
    shown = on;
    if (std::exchange(m_slide.libraryOutNext, false))
        m_libraryShown = false;
    settle();
    setFocus();
}

void MainEditorIEditorExtensions::screenSlide(bool on, Area area)
{
    if (m_slide.area != AreaNone) {
        m_slide.libraryOutNext |= !on && area == AreaLibrary;
    } else if (area == AreaLibrary && on != m_libraryShown) {
        m_libraryShown = on;
        startSlide(area, on);
    } else if (area == AreaEditor) {
        // The page that a waveform or an arpeggio is chosen for stays beside the list.
        const bool needsPage = library(LibraryKind::Wave) || library(LibraryKind::Arpeggio);
        if (on == m_editView || m_modeSwitchByMenu || needsPage) {
            showEditSwitch(Resting);
        } else {
            m_editView = on;
            startSlide(area, on);
        }
    }
}

void MainEditorIEditorExtensions::startSlide(Area area, bool in)
{
    m_slide.area = area;
    m_slide.in = in;
    if (area == AreaEditor) {
        m_slide.from = SmallMixer + gap;
        m_slide.to = m_libraryShown ? libraryLeft : WideMixer + gap;
        showEditSwitch(Moving);
    } else {
        m_slide.from = libraryLeft;
        m_slide.to = width();
        if (m_library)
            m_library->move(in ? m_slide.to : m_slide.from, top);
        m_navigationFrame.move((m_editView ? SmallMixer : WideMixer) + gap, top);
        updateMenuEnable();
        if (!in)
            setFocus();
    }
    showPictures();
    repaint();
    m_slide.time.start();
    m_slideTimer.start();
}

void MainEditorIEditorExtensions::showPictures()
{
    restartUpdate(); // else the pictures would be empty
    if (m_page)
        m_page->setVisible(m_slide.area == AreaLibrary || !m_libraryShown);
    const auto replace = [](QWidget& widget, QLabel& picture) {
        picture.setPixmap(widget.grab());
        picture.setGeometry(widget.geometry());
        picture.show();
        widget.hide();
    };
    replace(showMixer(slidingLook()), m_mixerPicture);
    replace(m_navigationFrame, m_navigationPicture);
    if (m_library)
        replace(*m_library, m_libraryPicture);
}

void MainEditorIEditorExtensions::moveSlide()
{
    const int way = static_cast<int>(std::min<qint64>(speed * m_slide.time.elapsed(), m_slide.to - m_slide.from));
    const int left = m_slide.in ? m_slide.to - way : m_slide.from + way;
    if (m_slide.area == AreaEditor)
        m_navigationPicture.move(left, top);
    else
        m_libraryPicture.move(left, top);
    if (m_slide.area == AreaEditor || !m_editView)
        m_mixerPicture.resize(std::min<int>(left - gap, WideMixer), mixerHeight);
    if (way < m_slide.to - m_slide.from)
        return;

    const bool takesFocus = m_slide.area == AreaEditor || !m_slide.in;
    settle();
    if (takesFocus)
        setFocus();
    if (std::exchange(m_slide.libraryOutNext, false) && m_library)
        screenSlide(false, AreaLibrary);
}

void MainEditorIEditorExtensions::settle()
{
    m_slideTimer.stop();
    m_slide.area = AreaNone;
    markOpening(false);
    if (!m_libraryShown)
        dropLibrary();
    showEditSwitch(Resting);
    arrange();
    for (QLabel* picture : {&m_mixerPicture, &m_navigationPicture, &m_libraryPicture}) {
        picture->hide();
        picture->clear();
    }
}

void MainEditorIEditorExtensions::showEditSwitch(int picture)
{
    COnOffButton& button = m_navigation->editSwitch();
    button.setChecked(m_editView);
    button.setCurrentImage(picture);
    setInfoText(&button,
                QStringLiteral("Edit Mode Switch\n  %1 Edit Mode\n  %2+%3")
                    .arg(m_editView ? "Part" : "Mix", SharedConstants::kModifierText, m_editView ? "Right" : "Left"));
}

void MainEditorIEditorExtensions::editMode()
{
    m_modeSwitchByMenu = false;
    screenSlide(true, AreaEditor);
}

void MainEditorIEditorExtensions::mixerMode()
{
    m_modeSwitchByMenu = false;
    screenSlide(false, AreaEditor);
}

void MainEditorIEditorExtensions::cancel()
{
    cancelCompare();
    if (m_library)
        m_library->cancel();
}

void MainEditorIEditorExtensions::cancelLibrary()
{
    screenShift(false, AreaLibrary);
}

void MainEditorIEditorExtensions::edit(CEditor* page)
{
    closeLibrary();
    if (page == m_page)
        return;
    if (m_page) {
        hideInfoAbout(*m_page);
        m_page->hide();
        if (!m_page->keepWhenReplaced)
            delete m_page;
    }
    m_page = page;
    if (!page)
        return;
    page->setParent(&m_navigationFrame);
    page->move(pagePlace);
    page->lower();
    page->setVisible(m_editView && !m_libraryShown);
    page->setUpdatesEnabled(true);
}
