#include <algorithm>
#include <cstdio>

#include <QAction>
#include <QApplication>
#include <QFileDialog>
#include <QGenericPlugin>
#include <QMenu>
#include <QMenuBar>
#include <QMessageBox>
#include <QPointer>
#include <QPushButton>
#include <QTimer>

// Uses the program that it is loaded into. With CLOSE_AFTER in the environment it closes the window after so many
// milliseconds, else when it has chosen every entry of every menu once. The names of the entries go to the console.
class StandInUser : public QObject {
public:
    StandInUser()
    {
        connect(&m_dialogs, &QTimer::timeout, this, &StandInUser::answerDialog);
        m_dialogs.start(10);
        if (qEnvironmentVariableIsSet("CLOSE_AFTER")) {
            connect(&m_next, &QTimer::timeout, this, &StandInUser::closeWindow);
            m_next.start(qEnvironmentVariableIntValue("CLOSE_AFTER"));
        } else {
            connect(&m_next, &QTimer::timeout, this, &StandInUser::chooseNextEntry);
            m_next.start(20);
        }
    }

private:
    static QWidget* mainWindow()
    {
        for (QWidget* window : QApplication::topLevelWidgets()) {
            if (window->isVisible() && window->windowTitle() == "CORDA-UNIT KV Editor")
                return window;
        }
        return nullptr;
    }

    void closeWindow()
    {
        if (QWidget* window = mainWindow())
            window->close();
    }

    void answerDialog()
    {
        QWidget* dialog = QApplication::activeModalWidget();
        if (auto* question = qobject_cast<QMessageBox*>(dialog)) {
            std::printf("%s\n", qUtf8Printable(question->text()));
            QAbstractButton* yes = question->button(QMessageBox::Yes);
            QAbstractButton* answer = yes ? yes : question->defaultButton();
            answer ? answer->click() : question->reject();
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
        if (m_entries.isEmpty()) {
            closeWindow();
            return;
        }
        const QPointer<QAction> entry = m_entries.takeFirst();
        if (!entry || !entry->isEnabled())
            return;
        std::printf("[%s]\n", qUtf8Printable(entry->text()));
        entry->trigger();
    }

    bool findEntries()
    {
        const auto* bar = mainWindow() ? mainWindow()->findChild<QMenuBar*>() : nullptr;
        if (!bar || !bar->isEnabled())
            return false;
        m_started = true;
        QList<QAction*> menus = bar->actions();
        std::ranges::reverse(menus); // the File menu comes last, so that in the end all is saved
        addEntries(menus);
        return true;
    }

    void addEntries(const QList<QAction*>& actions)
    {
        for (QAction* action : actions) {
            if (action->menu())
                addEntries(action->menu()->actions());
            else if (!action->isSeparator() && action->text() != "&Manual") // would start another program
                m_entries.append(action);
        }
    }

    QTimer m_dialogs;
    QTimer m_next;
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
