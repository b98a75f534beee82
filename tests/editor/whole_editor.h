#pragma once

#include <atomic>

#include <QAbstractButton>
#include <QAction>
#include <QApplication>
#include <QFileDialog>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QMenuBar>
#include <QMessageBox>
#include <QScopedValueRollback>
#include <QTemporaryDir>
#include <QTest>
#include <QTimer>

#include "console/foundation/gui_wait.h"
#include "console/frame/application_object.h"
#include "console/frame/editor_memory.h"
#include "console/name_map/editor_state.h"
#include "console/sync/sync_managers.h"
#include "console/traffic/midi_receive.h"
#include "host/document_menu.h"
#include "host/editor_component.h"
#include "host/editor_window.h"
#include "host/simulated_device/plugged_in_unit.h"
#include "include/device_address_names.h"
#include "include/preferences.h"
#include "include/transfer_types.h"
#include "mainEditor_addon/library_browser/LibrarySuperClass.h"
#include "mainEditor_addon/shell/main_window.h"
#include "support/wait_until.h"
#include "widgets/foundation/modal_window.h"

// The editor with all its add-ons in the program's window, a unit at its ports, and a user of both.
class WholeEditor {
public:
    // What the user does with each window that asks something.
    enum Answer { GiveUp, CarryOut };

    explicit WholeEditor(const std::optional<Project>& project = {}) // a project of an earlier session
    {
        setMidiBackEnd(m_unit.ports());
        QString error;
        EXPECT_TRUE(m_editor.start(error)) << error.toStdString();
        EXPECT_TRUE(!project || m_editor.load(*project));
        m_editor.show(m_window, {});
        addDocumentMenu(m_window, m_editor);
        QObject::connect(memory().receiver(), &CMidiReceive::parameterChangeReceive, [this](auto address) {
            if (address == DeviceAddress::kMultiSetup)
                m_isAnswerAwaited = false;
        });
        QObject::connect(memory().autoSyncManager(), &CSyncManager::syncProgress,
                         [this] { m_synchronisations.anyBegan = true; });
        m_window.show();
        EXPECT_TRUE(settle([this] { return !m_editor.isOpeningWindows() && mainWindow() && hasFoundUnit(); }));
        QObject::connect(&m_answers, &QTimer::timeout, [this] { answer(); });
        m_answers.start(1);
    }
    ~WholeEditor()
    {
        m_answers.stop();
        setMidiBackEnd(nullptr);
    }

    EditorMemory& memory() { return dynamic_cast<ZebQObject&>(*m_editor.document()).memory(); }
    MainEditorIEditorExtensions* mainWindow() { return m_window.findChild<MainEditorIEditorExtensions*>(); }
    PluggedInUnit& unit() { return m_unit; }

    // Chooses an entry of the menus. Returns false if it is missing or grey.
    bool choose(const QString& text, Answer answer)
    {
        const QScopedValueRollback answerOfThis(m_answer, answer);
        QAction* entry = findEntry(m_window.findChild<QMenuBar*>()->actions(), text);
        if (!entry || !entry->isEnabled())
            return false;
        entry->trigger();
        return settle();
    }

    // Returns the project that the program saves when it ends.
    Project project()
    {
        Project project;
        EXPECT_TRUE(m_editor.save(project));
        return project;
    }

    bool hasFoundUnit() { return memory().value("kEditorState/kOnline") != Offline; }

    bool turnDial(ValueAddress dial = "kVoiceElementParam8/kPan")
    {
        memory().setValue(dial, memory().value(dial) % 60 + 20);
        return settle();
    }

    // Opens a library, takes the next sound there, and closes it.
    bool browse(LibraryKind kind, Answer answer)
    {
        mainWindow()->openLibrary(kind);
        const QPointer<LibrarySuperClass> library = mainWindow()->library(kind);
        if (!settle([&] { return library && library->isVisible(); }))
            return false;
        for (CLibraryList* list : library->findChildren<CLibraryList*>())
            if (list->isVisible())
                QTest::keyClick(list, Qt::Key_Down);
        settle();
        answer == CarryOut ? library->decideClose() : library->cancelClose();
        return settle([&] { return !library; });
    }

    // Clicks on "Online" or "Offline". Returns false if the unit doesn't answer.
    bool setOnline(bool online)
    {
        const QScopedValueRollback wish(m_wantsOnline, online);
        if (memory().isOnline() != online)
            m_window.findChild<QAbstractButton*>("btnOnline")->click();
        return settle() && memory().isOnline() == online;
    }

    // From now on, the user starts each synchronisation that is offered, and settle() waits until the editor is online.
    bool stayOnline(bool online)
    {
        m_staysOnline = online;
        return setOnline(online);
    }

    bool loseUnit(void (PluggedInUnit::*lose)())
    {
        (m_unit.*lose)();
        return settle([this] { return !hasFoundUnit(); });
    }

    // Connects the unit, after which the user wants to be online. The window that offers it opens again, even if the
    // user has closed it before.
    bool findUnit(void (PluggedInUnit::*bring)())
    {
        memory().setPreventOpenSyncDialog(false);
        m_staysOnline |= !m_unit.isPluggedIn();
        (m_unit.*bring)();
        return settle();
    }

    // What has happened since the last takeSynchronisations().
    struct Synchronisations {
        bool anyBegan = false;
        bool anyAsked = false;
        bool anyWarned = false; // whether a window said that Start replaces what only the editor has
    };
    Synchronisations takeSynchronisations() { return std::exchange(m_synchronisations, {}); }

    // Chooses which side's sound and settings replace the other's.
    void setSyncDirection(ZebEditorMidi::SyncDirection direction,
                          const std::vector<int>& synchronised = {Preference::syncSound, Preference::syncGlobal})
    {
        for (const int what : {Preference::syncSound, Preference::syncGlobal, Preference::syncVoices}) {
            memory().MAPI_prefs()->setValue(what, std::ranges::count(synchronised, what) != 0);
            memory().MAPI_prefs()->setValue(what + 1, direction == ZebEditorMidi::DeviceToPc);
        }
    }

    QByteArray savedDocument() const
    {
        QFile song(m_song);
        return song.open(QIODevice::ReadOnly) ? song.readAll() : QByteArray();
    }

    bool setMode(EditorMode mode)
    {
        memory().setValue("kEditorState/kMode", mode);
        return settle([&] {
            return memory().isVoiceMode() == (mode == VoiceMode) && !memory().core().chosenMode.isUnconfirmed();
        });
    }

    // Waits until everything that was begun has ended: in the editor, in the unit, and on the way between them. A
    // message can lead to further ones, so the unit must answer several times.
    bool settle(const std::function<bool()>& condition = [] { return true; })
    {
        int answers = 0;
        return waitUntil([&] {
            const bool isBusy = !condition() || openDialog() || !memory().isTransferFree()
                                || (m_staysOnline && m_unit.isPluggedIn() && !memory().isOnline());
            answers = isBusy ? 0 : answers + takeAnswer();
            return answers > 4;
        });
    }

private:
    // Returns whether the unit has answered the last request, and if so, sends the next one. The requests change
    // nothing on either side. An answer comes after everything that was sent before, in both directions. Without a
    // unit, nothing is on its way.
    bool takeAnswer()
    {
        if (m_isAnswerAwaited && memory().portsAssigned())
            return false;
        m_isAnswerAwaited = true; // set first, because the answer can come at once
        if (sendParameterRequest(memory(), DeviceAddress::kMultiSetup) != S_OK)
            m_isAnswerAwaited = false;
        return true;
    }

    static QAction* findEntry(const QList<QAction*>& actions, const QString& text)
    {
        for (QAction* action : actions) {
            QAction* found = action->menu() ? findEntry(action->menu()->actions(), text) : nullptr;
            if (found || action->text() == text)
                return found ? found : action;
        }
        return nullptr;
    }

    ModalWindow* openDialog() const
    {
        for (ModalWindow* window : m_window.findChildren<ModalWindow*>())
            if (window->isVisible())
                return window;
        return nullptr;
    }

    void answer()
    {
        QWidget* box = QApplication::activeModalWidget();
        if (!box) {
            ModalWindow* window = openDialog();
            m_tries = window ? m_tries + 1 : 0;
            if (window && !window->isActiveWindow())
                m_window.activateWindow(); // otherwise the window gets no keys
            // While the editor waits, the user can press nothing.
            if (window && memory().isTransferFree() && !GuiWait::isWaiting())
                answerWindow(*window);
            return;
        }
        auto* question = qobject_cast<QMessageBox*>(box);
        QAbstractButton* yes = question ? question->button(QMessageBox::Yes) : nullptr;
        auto* files = qobject_cast<QFileDialog*>(box);
        const bool isMissing = files && files->acceptMode() == QFileDialog::AcceptOpen && !QFile::exists(m_song);
        if (m_answer == GiveUp || isMissing)
            QMetaObject::invokeMethod(box, "reject");
        else if (yes)
            yes->click();
        else {
            if (files)
                files->findChild<QLineEdit*>()->setText(m_song);
            if (files && files->acceptMode() == QFileDialog::AcceptOpen)
                m_staysOnline = false; // after a document is opened, the editor goes online only with a click
            QMetaObject::invokeMethod(box, "accept");
        }
    }

    void answerWindow(ModalWindow& window)
    {
        const bool isSync = window.inherits("SyncDialog"); // this window also opens by itself
        const bool canStart = isSync && window.findChild<QAbstractButton*>("btnStart")->isVisible();
        const bool canClose = !isSync || window.findChild<QAbstractButton*>("btnClose")->isVisible();
        if (canStart) {
            m_synchronisations.anyAsked = true;
            m_synchronisations.anyWarned |= window.findChild<QLabel*>("lblText")->text().startsWith("Start replaces");
        }
        // A window that Return has not closed after 100 tries is closed with Escape.
        const bool isMeant =
            isSync ? canStart && (m_wantsOnline || m_staysOnline) : m_answer == CarryOut && m_tries < 100;
        // The key can open a question, which m_answers has to answer. This timer doesn't fire while its own slot runs,
        // so the slot ends before the key is pressed.
        if (isMeant || canClose)
            QTimer::singleShot(0, &window, [&window, isMeant] {
                if (!QApplication::activeModalWidget())
                    QTest::keyClick(&window, isMeant ? Qt::Key_Return : Qt::Key_Escape);
            });
    }

    std::atomic<bool> m_isAnswerAwaited = false;
    const QTemporaryDir m_folder;
    const QString m_song = m_folder.filePath("Song.K1D");
    PluggedInUnit m_unit;
    EditorWindow m_window;
    EditorComponent m_editor{EDITOR_FOLDER};
    QTimer m_answers;
    Answer m_answer = CarryOut;
    bool m_wantsOnline = false;
    bool m_staysOnline = false;
    Synchronisations m_synchronisations;
    int m_tries = 0;
};
