/*
 * Manages the one library that can be open in the window. openLibrary checks whether a library may
 * open now, has it created here in a hidden state, and then starts the slide that brings it in.
 * The kind, part and index are kept from the opening, so that the controls it belongs to can be
 * marked and unmarked later. drop() ends it: it saves the grouping, closes and deletes the
 * library, and lets the window catch up with the selected part.
 */
#include "mainEditor_addon/shell/libraries.h"

#include "mainEditor_addon/keyboard_panel/Keyboard.h"
#include "mainEditor_addon/library_browser/LibraryArpeggio.h"
#include "mainEditor_addon/library_browser/LibraryMulti.h"
#include "mainEditor_addon/library_browser/LibraryPhrase.h"
#include "mainEditor_addon/library_browser/LibraryVoice.h"
#include "mainEditor_addon/library_browser/LibraryWave.h"
#include "mainEditor_addon/navigation/TreeAndInfo.h"
#include "mainEditor_addon/shell/main_window.h"
#include "memapi/editor_interface.h"
#include "utilities/edit/line_edit.h"

namespace {

LibrarySuperClass* makeLibrary(LibraryKind kind, MainEditorIEditorExtensions& window)
{
    switch (kind) {
    case LibraryKind::Voice:
        return new LibraryVoice(window);
    case LibraryKind::Arpeggio:
        return new LibraryArpeggio(window);
    case LibraryKind::Wave:
        return new LibraryWave(window);
    case LibraryKind::Phrase:
        return new LibraryPhrase(window);
    case LibraryKind::Multi:
        return new LibraryMulti(window);
    }
    // Reached only with a value outside the enumeration, as each kind returns above.
    return nullptr;
}

} // namespace

LibraryVoice* Libraries::voices() const
{
    // Null if no library is open or if it is of another kind, so callers must test the result.
    return qobject_cast<LibraryVoice*>(m_library);
}

bool Libraries::followsPart() const
{
    return current(LibraryKind::Voice) || current(LibraryKind::Phrase);
}

bool Libraries::open(LibraryKind kind, int index)
{
    // Comes before any change, so that a refusal leaves the state as it was, and openLibrary does
    // not start the slide.
    if (!m_window.checkGuiHeadroom())
        return false;

    m_library = makeLibrary(kind, m_window);
    m_kind = kind;
    m_part = m_window.selection().partInMode();
    m_index = index;
    // Needs the library, kind, part and index, so these are set above.
    markOpening(true);
    m_library->hide();
    // The grouping is remembered for each kind: drop() saves it, and the next library of that kind
    // starts with it.
    m_library->setGroupMode(grouping(kind));
    if (ZebIMemAPI* memory = m_window.memAPI()) {
        memory->holdSync(*m_library);
        m_library->setMemAPI(*memory);
    }
    m_library->setPart(m_part, index, false);
    m_library->raise();
    return true;
}

// Uses the part and index from the opening, not the present selection, which can have changed by
// the time the mark is removed.
void Libraries::markOpening(bool on)
{
    if (!m_library)
        return;
    switch (m_kind) {
    case LibraryKind::Voice:
        for (Mixer* mixer : m_views.mixersOfParts(m_window.selection().voiceMode()))
            mixer->voiceLibraryOpen(m_part, on);
        break;
    case LibraryKind::Arpeggio:
        m_views.navigation->arpeggioLibraryOpen(on);
        break;
    case LibraryKind::Wave:
        m_views.navigation->waveLibraryOpen(on, m_index);
        break;
    case LibraryKind::Phrase:
        m_views.keyboard->phraseLibraryOpen(on);
        break;
    case LibraryKind::Multi:
        for (Mixer* mixer : m_views.mixersOf(Mixer::Kind::Parts))
            mixer->multiLibraryOpen(on);
        break;
    }
}

void Libraries::close()
{
    if (m_library)
        m_library->externalClose();
}

void Libraries::leaveMode()
{
    if (m_library)
        m_library->giveWay();
}

void Libraries::drop()
{
    leaveMode(); // does nothing if the library is closing already
    if (!m_library)
        return; // it can be deleted while the user is asked something
    // Must be read while the library still exists and m_library points to it.
    setGrouping(m_kind, m_library->groupMode());
    m_library->close();
    m_library->deleteLater(); // not at once: the library itself may be the caller
    // Cleared before the window updates its selection, so that the update finds no open library.
    m_library = nullptr;
    m_window.updateSelectPart(); // to the part that was chosen at the device meanwhile
}

// The window's own functions.

void MainEditorIEditorExtensions::openLibrary(LibraryKind kind, int index)
{
    // A phrase or multi library can open without a selected part. The voice, arpeggio and wave
    // libraries need one.
    const bool isForPart = kind != LibraryKind::Phrase && kind != LibraryKind::Multi;
    // Only one library can be open, and none opens during a slide or a compare.
    if (m_libraries.current() || m_areas.isSliding() || isComparing()
        || (isForPart && m_selection.kind() != Selection::Part))
        return;
    NS_Utilities::acceptTypedText(); // the text belongs to the sound that Cancel brings back
    if (m_libraries.open(kind, index))
        screenSlide(true, AreaLibrary);
}

void MainEditorIEditorExtensions::voiceLibrary()
{
    openLibrary(LibraryKind::Voice);
}

void MainEditorIEditorExtensions::arpeggioLibrary(int type)
{
    // The type travels as the library's index, as does the element for the wave library. The other
    // kinds pass none.
    openLibrary(LibraryKind::Arpeggio, type);
}

void MainEditorIEditorExtensions::waveLibrary(int element)
{
    openLibrary(LibraryKind::Wave, element);
}

void MainEditorIEditorExtensions::phraseLibrary()
{
    openLibrary(LibraryKind::Phrase);
}

void MainEditorIEditorExtensions::multiLibrary()
{
    openLibrary(LibraryKind::Multi);
}
