#include <algorithm>
#include <cstdio>

#include <QAction>
#include <QApplication>
#include <QFileDialog>
#include <QGenericPlugin>
#include <QLineEdit>
#include <QMenu>
#include <QMenuBar>
#include <QMessageBox>
#include <QPointer>
#include <QPushButton>
#include <QTest>
#include <QTimer>

// Uses the program that it is loaded into. It chooses every entry of every menu once, Quit last, and prints the names
// of the entries. Variables of the environment change this:
// CLOSE_AFTER: it only closes the window after so many milliseconds.
// DOCUMENT: it closes the window only when this document is open and unchanged.
// TYPE: before that, it types this into the level of part 1, and prints the level that stood there.
// HOLD: after typing, it leaves a finger on the level.
// TELL_WHEN_USABLE: it only prints at which scale the editor is drawn, as soon as the editor can be used.
class StandInUser : public QObject {
public:
    StandInUser()
    {
        connect(&m_dialogs, &QTimer::timeout, this, &StandInUser::answerDialog);
        m_dialogs.start(10);
        if (qEnvironmentVariableIsSet("CLOSE_AFTER")) {
            connect(&m_next, &QTimer::timeout, this, &StandInUser::closeWindow);
            m_next.start(qEnvironmentVariableIntValue("CLOSE_AFTER"));
        } else if (qEnvironmentVariableIsSet("TELL_WHEN_USABLE")) {
            connect(&m_next, &QTimer::timeout, this, &StandInUser::tellWhenUsable);
            m_next.start(1);
        } else {
            connect(&m_next, &QTimer::timeout, this, &StandInUser::chooseNextEntry);
            m_next.start(20);
        }
        if (qEnvironmentVariableIsSet("TYPE")) {
            connect(&m_typing, &QTimer::timeout, this, &StandInUser::typeLevel);
            m_typing.start(1000); // the editor has found its device by then
        }
    }

private:
    static QWidget* mainWindow()
    {
        for (QWidget* window : QApplication::topLevelWidgets()) {
            if (window->isVisible() && !window->isModal() && window->windowTitle().endsWith("CORDA-UNIT KV Editor"))
                return window;
        }
        return nullptr;
    }

    static QWidget* levelField()
    {
        const QWidget* window = mainWindow();
        for (QWidget* field : window ? window->findChildren<QWidget*>("textLevel") : QWidgetList()) {
            if (field->isVisible() && field->property("namedAddress") == "FEkMultiPartParam8/kVolume")
                return field;
        }
        return nullptr;
    }

    static void say(const QString& text)
    {
        std::puts(qUtf8Printable(text));
        std::fflush(stdout); // the program may be ended at any moment
    }

    void typeLevel()
    {
        QWidget* field = levelField();
        if (!field)
            return;
        m_typing.stop();
        QTest::mouseDClick(field, Qt::LeftButton);
        QTest::mouseRelease(field, Qt::LeftButton);
        auto* box = field->findChild<QLineEdit*>();
        say("level " + box->text());
        QTest::keyClicks(box, qEnvironmentVariable("TYPE"));
        if (qEnvironmentVariableIsSet("HOLD"))
            QTest::touchEvent(field, QTest::createTouchDevice()).press(0, field->rect().center());
    }

    void closeWindow()
    {
        QWidget* window = mainWindow();
        const QString document = qEnvironmentVariable("DOCUMENT");
        const bool isOpen = window && window->windowTitle().startsWith(document) && !window->isWindowModified();
        if (window && !m_typing.isActive() && (document.isEmpty() || isOpen))
            window->close();
    }

    static const QMenuBar* usableMenuBar()
    {
        const auto* bar = mainWindow() ? mainWindow()->findChild<QMenuBar*>() : nullptr;
        return bar && bar->isEnabled() ? bar : nullptr;
    }

    void tellWhenUsable()
    {
        const QWidget* field = levelField();
        if (!usableMenuBar() || !field || !field->updatesEnabled()) // while everything changes, nothing is painted
            return;
        m_next.stop();
        QTimer::singleShot(0, [] {
            QEvent paint(QEvent::UpdateRequest); // paints what has changed
            QCoreApplication::sendEvent(mainWindow(), &paint);
            say("usable at scale " + QString::number(qApp->devicePixelRatio()));
        });
    }

    void answerDialog()
    {
        QWidget* dialog = QApplication::activeModalWidget();
        if (auto* question = qobject_cast<QMessageBox*>(dialog)) {
            say(question->text() + (levelField() ? "" : " (there is no editor)"));
            if (QAbstractButton* yes = question->button(QMessageBox::Yes))
                yes->click();
            else
                QTest::keyClick(question, Qt::Key_Return);
        } else if (auto* files = qobject_cast<QFileDialog*>(dialog)) {
            QMetaObject::invokeMethod(files, files->acceptMode() == QFileDialog::AcceptSave ? "accept" : "reject");
        } else if (dialog) {
            dialog->close();
        }
    }

    void chooseNextEntry()
    {
        if (!m_started && !findEntries())
            return;
        if (!usableMenuBar()) { // a window of the editor is open and must be closed first
            if (QWidget* window = mainWindow())
                QTest::keyClick(window, Qt::Key_Escape);
            return;
        }
        if (m_entries.isEmpty())
            return; // the program ends
        const QPointer<QAction> entry = m_entries.takeFirst();
        if (!entry || !entry->isEnabled())
            return;
        say("[" + entry->text() + "]");
        entry->trigger();
    }

    bool findEntries()
    {
        const QMenuBar* bar = usableMenuBar();
        if (!bar)
            return false;
        m_started = true;
        QList<QAction*> menus = bar->actions();
        std::ranges::reverse(menus); // the File menu comes last, so that everything is saved at the end
        addEntries(menus);
        return true;
    }

    void addEntries(const QList<QAction*>& actions)
    {
        for (QAction* action : actions) {
            if (action->menu())
                addEntries(action->menu()->actions());
            else if (!action->isSeparator() && action->text() != "&Manual") // the manual would start another program
                m_entries.append(action);
        }
    }

    QTimer m_dialogs;
    QTimer m_next;
    QTimer m_typing;
    bool m_started = false;
    QList<QPointer<QAction>> m_entries;
};

class StandInUserPlugin : public QGenericPlugin {
    Q_OBJECT
    Q_PLUGIN_METADATA(IID QGenericPluginFactoryInterface_iid FILE "stand_in_user.json")

public:
    QObject* create(const QString&, const QString&) override { return new StandInUser; }
};

#include "stand_in_user.moc"
