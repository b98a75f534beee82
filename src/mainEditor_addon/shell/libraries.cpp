#include <QMessageBox>

#include "com/system_objects.h"
#include "mainEditor_addon/keyboard_panel/Keyboard.h"
#include "mainEditor_addon/navigation/TreeAndInfo.h"
#include "mainEditor_addon/shell/main_window.h"
#include "memapi/editor_interface.h"

// One library at a time slides in. It is made anew each time.

LibraryFactory& libraryFactory(LibraryKind kind)
{
    static std::array<LibraryFactory, 5> factories;
    return factories[static_cast<std::size_t>(kind)];
}

LibrarySuperClass::LibrarySuperClass(MainEditorIEditorExtensions& window) : CBgFrame(&window), m_window(window) {}

void LibrarySuperClass::cancel()
{
    slideOut();
}

void LibrarySuperClass::externalClose()
{
    slideOut();
}

void LibrarySuperClass::slideOut()
{
    m_window.screenSlide(false, MainEditorIEditorExtensions::AreaLibrary);
}

void MainEditorIEditorExtensions::voiceLibrary()
{
    openLibrary(LibraryKind::Voice);
}

void MainEditorIEditorExtensions::arpeggioLibrary(int type)
{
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

void MainEditorIEditorExtensions::openLibrary(LibraryKind kind, int index)
{
    const bool isForPart = kind != LibraryKind::Phrase && kind != LibraryKind::Multi;
    if (m_library || isComparing() || (isForPart && m_selection.kind() != Selection::Part))
        return;
    const LibraryFactory& create = libraryFactory(kind);
    if (!create) {
        constexpr const char* names[] = {"voice", "arpeggio", "waveform", "phrase", "multi"};
        showInfoMessage(tr("The %1 library is not there yet.").arg(names[static_cast<std::size_t>(kind)]));
        return;
    }
    if (m_slide.area != AreaNone || !checkGuiHeadroom())
        return;

    m_library = create(*this);
    m_libraryKind = kind;
    m_libraryPart = m_selection.partInMode();
    m_libraryIndex = index;
    markOpening(true);
    m_library->hide();
    if (m_memory)
        m_library->setMemAPI(m_memory);
    m_library->setPart(m_libraryPart, index, false);
    m_library->setGroupMode(m_libraryGrouping[static_cast<std::size_t>(kind)]);
    m_library->raise();
    screenSlide(true, AreaLibrary);
}

// Where the library was asked for, this is shown until it is there.
void MainEditorIEditorExtensions::markOpening(bool on)
{
    if (!m_library)
        return;
    switch (m_libraryKind) {
    case LibraryKind::Voice:
        for (Mixer* mixer : mixers(m_selection.voiceMode() ? Mixer::Kind::Voice : Mixer::Kind::Parts))
            mixer->voiceLibraryOpen(m_libraryPart, on);
        break;
    case LibraryKind::Arpeggio:
        m_navigation->arpeggioLibraryOpen(on);
        break;
    case LibraryKind::Wave:
        m_navigation->waveLibraryOpen(on, m_libraryIndex);
        break;
    case LibraryKind::Phrase:
        m_keyboard->phraseLibraryOpen(on);
        break;
    case LibraryKind::Multi:
        for (Mixer* mixer : mixers(Mixer::Kind::Parts))
            mixer->multiLibraryOpen(on);
        break;
    }
}

void MainEditorIEditorExtensions::closeLibrary()
{
    if (m_library && !m_keepLibrary)
        m_library->externalClose();
}

void MainEditorIEditorExtensions::dropLibrary()
{
    if (!m_library)
        return;
    m_libraryGrouping[static_cast<std::size_t>(m_libraryKind)] = m_library->groupMode();
    m_library->close();
    m_library->deleteLater(); // it may be what asked for this
    m_library = nullptr;
}

bool MainEditorIEditorExtensions::checkGuiHeadroom()
{
    constexpr int reserve = 1000;
    const SystemObjects& system = systemObjects();
    if (system.drawingObjects + reserve < system.drawingQuota && system.userObjects + reserve < system.userQuota)
        return true;
    QMessageBox::warning(this, windowTitle(),
                         tr("No more editor windows can be opened at this time.\n"
                            "Please try closing other windows, and try again."));
    return false;
}
