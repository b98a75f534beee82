#include "mainEditor_addon/library_browser/LibrarySuperClass.h"

#include <chrono>

#include <QAction>
#include <QKeyEvent>
#include <QPointer>

#include "include/shared_constants.h"
#include "mainEditor_addon/foundation/view_host.h"
#include "mainEditor_addon/foundation/wait_bulk_scope.h"
#include "utilities/fonts.h"
#include "utilities/picture.h"
#include "widgets/library_list/library_list_controls.h"

#include "ui_LibrarySuperClass.h"

using namespace std::chrono_literals;

namespace {

constexpr auto pauseWhileBusy = 100ms;

} // namespace

LibrarySuperClass::LibrarySuperClass(ViewHost& window, const QString& background, MenuRows menuRows)
    : CBgFrame(&window), m_window(window), m_form(std::make_unique<Ui::LibrarySuperClass>()), m_cover(this)
{
    m_form->setupUi(this);
    setBackgroundPixmap(picture(background));
    m_pause.setSingleShot(true);
    NS_Utilities::adjustFont(this);
    m_form->searchWord->installEventFilter(this);
    m_cover.setGeometry(rect());
    m_cover.hide();
    m_controls = new LibraryListControls(*m_form->scrollBar, *m_form->buttonFolderUp, *m_form->buttonFolderDown, this);

    // Queued, since closing can delete the library, and the click must have ended by then.
    connect(m_form->closeOK, &QAbstractButton::clicked, this, &LibrarySuperClass::decideClose, Qt::QueuedConnection);
    for (const QAbstractButton* button : {m_form->closeCancel, m_form->closeButton})
        connect(button, &QAbstractButton::clicked, this, &LibrarySuperClass::cancelClose, Qt::QueuedConnection);
    connect(m_form->searchWord, &QLineEdit::textChanged, this, [this](const QString& text) { m_list->search(text); });
    connect(m_form->buttonFavorite, &QAbstractButton::toggled, this, [this](bool on) { m_list->narrowChecked(on); });

    for (const Qt::Key key : {Qt::Key_Return, Qt::Key_Enter}) {
        auto* action = new QAction(this);
        action->setShortcut(key);
        action->setAutoRepeat(false);
        connect(action, &QAction::triggered, this, &LibrarySuperClass::decision);
        addAction(action);
    }
    installEventFilter(new CLibraryEventFilter(
        menuRows, *this, this, [this](MenuRow row, const QPoint& position) { return prepareMenuRow(row, position); }));
}

LibrarySuperClass::~LibrarySuperClass() = default;

CLibraryList* LibrarySuperClass::addList(const QString& title, const LibraryListRules& rules)
{
    auto* list = new CLibraryList(this, title, rules);
    list->setGeometry(SharedConstants::kLibraryListRect);
    list->hide();
    m_cover.raise();
    connect(list, &CLibraryList::committed, this, [this](int item) {
        if (!m_isClosing)
            programChange(item);
    });
    connect(list, &CLibraryList::requestClose, this, &LibrarySuperClass::decideClose);
    return list;
}

void LibrarySuperClass::showList(CLibraryList* list)
{
    const bool hadFocus = m_list && m_list->hasFocus();
    if (m_list)
        m_list->hide();
    m_list = list;
    m_controls->setList(list);
    setFocusProxy(list);
    list->show();
    if (hadFocus)
        list->setFocus(Qt::OtherFocusReason);
}

void LibrarySuperClass::searchAgain()
{
    m_list->search(m_form->searchWord->text());
    m_list->narrowChecked(m_form->buttonFavorite->isChecked());
}

bool LibrarySuperClass::isBusy() const
{
    return m_window.isTransferring();
}

// While the library is busy: closes it later, and returns true.
bool LibrarySuperClass::putOff(void (LibrarySuperClass::*close)())
{
    m_pause.stop();
    if (!isBusy())
        return false;
    closeLater(close);
    return true;
}

// Only the last way to close that was asked for counts.
void LibrarySuperClass::closeLater(void (LibrarySuperClass::*close)())
{
    m_pause.disconnect();
    m_pause.callOnTimeout(this, close);
    m_pause.start(pauseWhileBusy);
}

void LibrarySuperClass::decideClose()
{
    if (m_isClosing || putOff(&LibrarySuperClass::decideClose))
        return;
    m_list->flushPendingCommit();
    end(&LibrarySuperClass::keepChoice);
}

void LibrarySuperClass::cancelClose()
{
    if (m_isClosing || putOff(&LibrarySuperClass::cancelClose))
        return;
    ViewHost& window = m_window;
    if (window.isOnline() && !window.takeDevice()) // A fetch has begun this very moment.
        return closeLater(&LibrarySuperClass::cancelClose);
    end(&LibrarySuperClass::giveUpChoice);
    window.leaveDevice();
}

void LibrarySuperClass::externalClose()
{
    decideClose();
}

void LibrarySuperClass::giveWay()
{
    if (!m_isClosing)
        end(&LibrarySuperClass::giveUpChoice);
}

void LibrarySuperClass::cancel()
{
    cancelClose();
}

void LibrarySuperClass::end(void (LibrarySuperClass::*finish)())
{
    m_isClosing = true;
    const QPointer<LibrarySuperClass> self(this);
    (this->*finish)();
    if (!self)
        return;
    setCovered(true);
    m_window.screenSlide(false, ViewHost::AreaLibrary);
}

void LibrarySuperClass::keepChoice()
{
    if (m_memory)
        m_memory->keepChoice();
}

// Allows no other transfer until the device has the user's own sound again: a fetch would bring the sound that was
// tried out.
void LibrarySuperClass::giveUpChoice()
{
    if (!m_memory)
        return;
    ZebIMemAPI& memory = *m_memory;
    ViewHost& window = m_window;
    const bool isDeviceNeeded = memory.hasChoice() && window.isOnline();
    if (isDeviceNeeded)
        window.waitBulk(true);
    memory.playOwnProgram();
    std::optional<CWaitBulkScope> scope; // at its end, the device gets the whole edit buffer
    if (memory.hasChoice())
        scope.emplace(window);
    else if (isDeviceNeeded)
        window.waitBulk(false); // The part plays another voice by now.
    memory.giveUpChoice();
}

void LibrarySuperClass::setCovered(bool on)
{
    m_cover.setVisible(on);
    m_cover.raise();
}

void LibrarySuperClass::showEvent(QShowEvent* event)
{
    CBgFrame::showEvent(event);
    setCovered(false);
    m_list->setFocus(Qt::OtherFocusReason);
}

void LibrarySuperClass::closeEvent(QCloseEvent* event)
{
    CBgFrame::closeEvent(event);
    m_form->searchWord->clear();
    m_list->release();
    m_list->allClose();
}

bool LibrarySuperClass::eventFilter(QObject*, QEvent* event)
{
    if (event->type() != QEvent::ShortcutOverride)
        return false;
    const int key = static_cast<QKeyEvent*>(event)->key();
    if (key != Qt::Key_Return && key != Qt::Key_Enter)
        return false;
    event->accept(); // keeps the key from the window's shortcut
    return true;
}
