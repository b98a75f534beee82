#pragma once

#include <memory>

#include <QTimer>

#include "memapi/editor_interface.h"
#include "widgets/foundation/CBgFrame.h"
#include "widgets/library_list/CLibraryList.h"
#include "widgets/library_list/library_list_menu.h"

class LibraryListControls;
class ViewHost;
namespace Ui {
class LibrarySuperClass;
}

// A window with sounds to choose from. The main window makes it when the user opens it, lets it slide in, and deletes
// it when it has slid out. A chosen sound is loaded at once; closing keeps it, or brings back the sound from before.
class KV_API LibrarySuperClass : public CBgFrame {
    Q_OBJECT

public:
    ~LibrarySuperClass() override;

    virtual void setMemAPI(ZebIMemAPI& memory) { m_memory = &memory; }
    // Sets what the library chooses for: a part, and there an arpeggio type or an element. What was chosen for the old
    // target is kept.
    virtual void setPart(int part, int index, bool fromLibrary) = 0;

    virtual int groupMode() const { return 0; }
    virtual void setGroupMode(int) {} // call it before setMemAPI(), so that only the shown list is filled

    bool isClosing() const { return m_isClosing; }

public slots:
    // Ways to close. While the library is busy, all of them wait, except giveWay().
    virtual void decideClose();   // keeps the choice
    virtual void cancelClose();   // gives up the choice
    virtual void externalClose(); // another part of the window is used: keeps the choice, except that of a multi
    void giveWay();               // gives up the choice at once
    virtual void cancel();        // Escape was pressed: gives up the choice
    virtual void programChange(int item) = 0;
    void allOpen() { m_list->allOpen(); }
    void allClose() { m_list->allClose(); }
    void decision() { m_list->decision(); }

protected:
    using MenuRows = CLibraryEventFilter::Rows;
    using MenuRow = CLibraryEventFilter::Row;

    LibrarySuperClass(ViewHost& window, const QString& background, MenuRows menuRows);

    void showEvent(QShowEvent* event) override;
    void closeEvent(QCloseEvent* event) override;
    bool eventFilter(QObject* watched, QEvent* event) override; // Return in a text field chooses nothing

    CLibraryList* addList(const QString& title, const LibraryListRules& rules); // hidden until showList()
    void showList(CLibraryList* list);                                          // hides the list before
    CLibraryList& list() const { return *m_list; }
    void searchAgain(); // narrows a list that was just filled to what is searched for

    // Whether closing has to wait: a transfer runs, such as that of a multi chosen at the panel, or a choice is being
    // loaded.
    virtual bool isBusy() const;
    virtual void keepChoice();
    virtual void giveUpChoice(); // may wait for the device; the library can be deleted before it returns

    virtual bool prepareMenuRow(MenuRow, const QPoint&) { return true; }

    void setCovered(bool on); // while covered, nothing can be clicked

    ViewHost& m_window;
    ZebIMemAPI* m_memory = nullptr;
    const std::unique_ptr<Ui::LibrarySuperClass> m_form;

private:
    bool putOff(void (LibrarySuperClass::*close)());
    void closeLater(void (LibrarySuperClass::*close)());
    void end(void (LibrarySuperClass::*finish)());

    LibraryListControls* m_controls;
    CLibraryList* m_list = nullptr;
    QWidget m_cover;
    QTimer m_pause;
    bool m_isClosing = false;
};
