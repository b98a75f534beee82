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

// A window with sounds to choose from. The main window makes it when it is asked for, lets it slide in, and deletes it
// when it has slid out. What people choose is there at once; closing keeps it, or brings back what was there before.
class KV_API LibrarySuperClass : public CBgFrame {
    Q_OBJECT

public:
    ~LibrarySuperClass() override;

    virtual void setMemAPI(ZebIMemAPI& memory) { m_memory = &memory; }
    // What the library chooses for: a part, and there an arpeggio type or an element. What was chosen before for
    // another one stays.
    virtual void setPart(int part, int index, bool fromLibrary) = 0;

    virtual int groupMode() const { return 0; }
    virtual void setGroupMode(int) {} // before it has a memory, so that only the list that is shown is filled

    bool isClosing() const { return m_isClosing; }

public slots:
    virtual void decideClose();   // keeps what is chosen
    virtual void cancelClose();   // gives it up
    virtual void externalClose(); // people go on elsewhere
    void giveWay();               // something else needs its place: gives up the choice at once
    virtual void cancel();        // Escape was pressed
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
    bool eventFilter(QObject* watched, QEvent* event) override; // of fields: Return and Escape only leave them

    CLibraryList* addList(const QString& title, const LibraryListRules& rules); // to be shown
    void showList(CLibraryList* list);                                          // instead of the one before
    CLibraryList& list() const { return *m_list; }
    void searchAgain(); // after the list was filled

    // Closing. While a choice is being loaded, it waits.
    virtual bool isBusy() const { return false; }
    virtual void keepChoice();
    virtual void giveUpChoice(); // can wait for the device, and the window be taken away meanwhile

    virtual bool prepareMenuRow(MenuRow, const QPoint&) { return true; }

    void setCovered(bool on); // nothing can be clicked then

    ViewHost& m_window;
    ZebIMemAPI* m_memory = nullptr;
    const std::unique_ptr<Ui::LibrarySuperClass> m_form;

private:
    bool putOff(void (LibrarySuperClass::*close)());
    void end(void (LibrarySuperClass::*finish)());

    LibraryListControls* m_controls;
    CLibraryList* m_list = nullptr;
    QWidget m_cover;
    QTimer m_pause;
    bool m_isClosing = false;
};
