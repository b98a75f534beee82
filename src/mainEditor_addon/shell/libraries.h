#pragma once

#include <array>

#include <QPointer>

#include "mainEditor_addon/foundation/view_host.h"
#include "mainEditor_addon/library_browser/LibrarySuperClass.h"

class LibraryVoice;
class MainEditorIEditorExtensions;
struct Views;

// The library that is open. There is one at a time, made anew each time.
class Libraries {
public:
    Libraries(MainEditorIEditorExtensions& window, const Views& views) : m_window(window), m_views(views) {}

    LibrarySuperClass* current() const { return m_library; } // null when there is none
    LibrarySuperClass* current(LibraryKind kind) const { return m_kind == kind ? m_library.get() : nullptr; }
    LibraryVoice* voices() const; // null if no library of voices is open
    bool followsPart() const;     // false: the library is for the part that was selected when it opened

    // Makes a library for the selected part; the index says for which of its arpeggio types or elements. Slide it in
    // afterwards. False if there is no room.
    bool open(LibraryKind kind, int index);
    void markOpening(bool on); // marks the control from which the library was opened
    void close();              // for when another part of the window is used: keeps the choice, except that of a multi
    void leaveMode();          // closes at once and gives up the choice
    void drop();               // deletes the library; call it when that has slid out

    int grouping(LibraryKind kind) const { return m_groupings[static_cast<std::size_t>(kind)]; }
    void setGrouping(LibraryKind kind, int grouping) { m_groupings[static_cast<std::size_t>(kind)] = grouping; }

private:
    MainEditorIEditorExtensions& m_window;
    const Views& m_views;
    QPointer<LibrarySuperClass> m_library;
    LibraryKind m_kind = LibraryKind::Voice;
    int m_part = 0; // the part for which the library was opened
    int m_index = 0;
    std::array<int, 5> m_groupings{}; // of each kind, for when it is opened again
};
