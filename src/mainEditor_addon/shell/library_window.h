#pragma once

#include <functional>

#include "widgets/foundation/CBgFrame.h"

class IMemAPI;
class MainEditorIEditorExtensions;

enum class LibraryKind { Voice, Arpeggio, Wave, Phrase, Multi };

// A list of sounds to choose from, as the main window works with it. The window makes it when it is asked for, lets it
// slide in, and deletes it when it has slid out.
class KV_API LibrarySuperClass : public CBgFrame {
    Q_OBJECT

public:
    explicit LibrarySuperClass(MainEditorIEditorExtensions& window);

    virtual void setMemAPI(IMemAPI* memory) = 0;
    // What it chooses for: a part, and there an arpeggio type or an element.
    virtual void setPart(int part, int index, bool fromLibrary) = 0;

    virtual int groupMode() const { return 0; } // by category or by bank
    virtual void setGroupMode(int) {}

    // Of voices, through the clipboard.
    virtual bool canCopy() { return false; }
    virtual bool canPaste() { return false; }
    virtual void doCopy() {}
    virtual void doPaste() {}
    virtual void voiceChange(int, int) {} // bank and program
    virtual void updateListView() {}

public slots:
    virtual void cancel();        // with what was chosen before
    virtual void externalClose(); // with what is chosen

protected:
    void slideOut();

    MainEditorIEditorExtensions& m_window;
};

// What makes the libraries; a kind without one cannot be opened.
using LibraryFactory = std::function<LibrarySuperClass*(MainEditorIEditorExtensions& window)>;
KV_API LibraryFactory& libraryFactory(LibraryKind kind);
