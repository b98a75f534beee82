#include "host/session.h"

#include <QDateTime>
#include <QFileInfo>
#include <QMessageBox>
#include <QPushButton>
#include <QTimer>

#include "com/module_path.h"
#include "host/document_menu.h"
#include "utilities/document.h"

Session::Session(EditorWindow& window)
    : m_window(window), m_path(projectPath()), m_lock(m_path + ".lock"),
      m_editor(QFileInfo(modulePath(nullptr)).absolutePath())
{
    m_lock.setStaleLockTime(0); // only when its program is gone
}

bool Session::isOnlyOne()
{
    return m_lock.tryLock(0) || m_lock.error() != QLockFile::LockFailedError; // a full disk is no other program
}

bool Session::start(const QString& document, QString& error)
{
    if (!m_editor.start(error))
        return false;
    openProject();
    m_editor.show(m_window, m_windowStates);
    addDocumentMenu(m_window, m_editor);
    m_window.resized = [this](QSize size) { m_editor.resize(size); };
    m_window.mayClose = [this] { return saveProject(); };
    if (!document.isEmpty())
        QTimer::singleShot(0, &m_window,
                           [this, document] { m_editor.document()->DSL_loadFile(&m_window, 0, document); });
    return true;
}

void Session::openProject()
{
    if (!QFileInfo::exists(m_path))
        return;
    QString error;
    const auto project = readProject(m_path, error);
    if (project && m_editor.load(*project)) {
        m_windowStates = project->windows;
        return;
    }
    if (error.isEmpty())
        error = "Its contents are damaged.";
    // The next one must not take its place: somebody may still get the sounds out of it.
    const QString kept = m_path + QDateTime::currentDateTime().toString("'.'yyyyMMdd-HHmmss");
    QFile::rename(m_path, kept);
    QMessageBox::warning(
        &m_window, m_window.windowTitle(),
        QStringLiteral("What you did last time could not be opened. %1\n\nThe file is kept as %2.").arg(error, kept));
}

bool Session::saveProject()
{
    Project project;
    QString error = "The editor could not put its sounds together.";
    if (m_editor.save(project) && writeProject(m_path, project, error))
        return true;
    if (project.isUnsaved)
        m_editor.markUnsaved();
    QMessageBox box(QMessageBox::Warning, m_window.windowTitle(),
                    QStringLiteral("Your work could not be kept for the next start. %1\n\n"
                                   "Save it as a document, or make room on the disk and close the window again.")
                        .arg(error),
                    QMessageBox::Cancel, &m_window);
    const QAbstractButton* closeAnyway =
        box.addButton(QStringLiteral("Close and &Lose It"), QMessageBox::DestructiveRole);
    box.exec();
    return box.clickedButton() == closeAnyway;
}
