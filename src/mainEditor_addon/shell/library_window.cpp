#include "mainEditor_addon/shell/library_window.h"

#include <array>

#include "mainEditor_addon/shell/main_window.h"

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
