#pragma once

#include <array>

#include <QPointer>

#include "mainEditor_addon/foundation/view_host.h"
#include "mainEditor_addon/library_browser/LibrarySuperClass.h"

class LibraryVoice;
class MainEditorIEditorExtensions;
struct Views;

// The library that people choose a sound from. There is one at a time, made anew each time.
class Libraries {
public:
    Libraries(MainEditorIEditorExtensions& window, const Views& views) : m_window(window), m_views(views) {}

    LibrarySuperClass* current() const { return m_library; } // null when there is none
    LibrarySuperClass* current(LibraryKind kind) const { return m_kind == kind ? m_library.get() : nullptr; }
    LibraryVoice* voices() const; // null unless it is that of voices
    bool followsPart() const;     // else it is for the part that was selected when it opened

    // Opens a library for the selected part; the index says for which of its arpeggio types or elements. The library is
    // still to slide in; false if there is no room.
    bool open(LibraryKind kind, int index);
    void markOpening(bool on); // where it was asked for
    void close();              // with what is chosen
    void leaveMode();          // what was chosen there has been dealt with
    void drop();               // when it has slid out

    int grouping(LibraryKind kind) const { return m_groupings[static_cast<std::size_t>(kind)]; }
    void setGrouping(LibraryKind kind, int grouping) { m_groupings[static_cast<std::size_t>(kind)] = grouping; }

private:
    MainEditorIEditorExtensions& m_window;
    const Views& m_views;
    QPointer<LibrarySuperClass> m_library;
    LibraryKind m_kind = LibraryKind::Voice;
    int m_part = 0; // where it was asked for
    int m_index = 0;
    std::array<int, 5> m_groupings{}; // of each kind, while it is closed
};
