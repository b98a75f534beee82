#include "host/session.h"

#include <cerrno>

#include <QCoreApplication>
#include <QDateTime>
#include <QFileInfo>
#include <QMessageBox>
#include <QTimer>

#include <sys/file.h>

#include "com/module_path.h"
#include "host/document_menu.h"
#include "utilities/dialogs.h"
#include "utilities/document.h"
#include "utilities/edit/line_edit.h"
#include "utilities/file_replacement.h"

using namespace std::chrono_literals;

namespace {

constexpr auto lookInterval = 2s;   // between two looks for changes
constexpr auto retryInterval = 30s; // after the project could not be written

// Takes the project by value, so that the 2 MB of its sounds are freed as soon as it is written.
bool writeIfChanged(const QString& path, Project project)
{
    QString error;
    return readProject(path, error) == project || writeProject(path, project, error);
}

} // namespace

Session::Session(EditorWindow& window)
    : m_window(window), m_path(projectPath()), m_lock(m_path + ".lock"),
      m_editor(QFileInfo(modulePath(nullptr)).absolutePath())
{
}

// The system frees the lock however the program ends. The lock file's contents and owner don't matter.
bool Session::lockProject()
{
    if (!m_lock.open(QIODevice::ReadWrite) && !m_lock.open(QIODevice::ReadOnly))
        return true; // without a lock file, as on a full disk, no other program is assumed
    return flock(m_lock.handle(), LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

bool Session::start(const QString& document, QString& error)
{
    if (!m_editor.start(error))
        return false;
    openProject();
    showDocumentInTitle();
    m_editor.show(m_window, m_windows);
    addDocumentMenu(m_window, m_editor);
    m_window.resized = [this](QSize size) { m_editor.resize(size); };
    m_window.mayClose = [this] { return saveProject(); };
    while (m_editor.isOpeningWindows())
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);

    QObject::connect(&m_clock, &QTimer::timeout, [this] { keepProject(); });
    m_clock.start(lookInterval);
    if (!document.isEmpty() && !m_window.isHidden()) // the user may have closed it meanwhile
        QTimer::singleShot(0, &m_window,
                           [this, document] { m_editor.document()->DSL_loadFile(&m_window, 0, document); });
    return true;
}

void Session::showDocumentInTitle()
{
    NS_Utilities::TDocuSaveLoad* document = m_editor.document();
    document->DSL_statusChanged = [&window = m_window, document] {
        window.nameDocument(document->DSL_documentTitle(), document->DSL_documentDirty());
    };
    document->DSL_statusChanged();
}

void Session::openProject()
{
    // If the work can't be kept, the user must know before it begins.
    if (NS_Utilities::FileReplacement next(m_path); !next.open())
        QMessageBox::warning(&m_window, m_window.windowTitle(),
                             QStringLiteral("Your work cannot be kept for the next start in %1. %2.\n\n"
                                            "Save it as a document.")
                                 .arg(QFileInfo(m_path).path(), next.errorString()));
    if (!QFileInfo::exists(m_path))
        return;
    QString error;
    const auto project = readProject(m_path, error);
    if (project && m_editor.load(*project)) {
        m_windows = project->windows;
        return;
    }
    if (error.isEmpty())
        error = "Its contents are damaged.";
    // The damaged file gets another name, so that the next project doesn't replace it: its sounds may still be rescued.
    const QString kept = m_path + QDateTime::currentDateTime().toString("'.'yyyyMMdd-HHmmss");
    QFile::rename(m_path, kept);
    QMessageBox::warning(
        &m_window, m_window.windowTitle(),
        QStringLiteral("What you did last time could not be opened. %1\n\nThe file is kept as %2.").arg(error, kept));
}

// Keeps the project while the user works. Compares outlines, since putting all sounds together would keep the computer
// busy all day. The first project is also compared with the file, which mostly has it already.
void Session::keepProject()
{
    const bool isWriting = m_writing.valid() && m_writing.wait_for(0s) != std::future_status::ready;
    if (isWriting)
        return;
    // A failure is reported only when the window is closed: the disk may have room again by then.
    if (m_writing.valid()) {
        const bool isKept = m_writing.get();
        m_clock.setInterval(isKept ? lookInterval : retryInterval);
        if (!isKept)
            m_kept = {};
    }
    Project outline;
    outline.windows = m_windows;
    if (!m_editor.outline(outline) || (outline == m_kept && !outline.editor.isEmpty()))
        return;
    Project project = outline;
    if (!m_editor.save(project))
        return;
    m_kept = outline; // The one from before the save: what has changed since is found the next time.
    m_windows = project.windows;
    m_writing = std::async(std::launch::async, writeIfChanged, m_path, std::move(project));
}

bool Session::saveProject()
{
    NS_Utilities::acceptTypedText();
    if (m_writing.valid())
        m_writing.wait(); // the older project must not replace the newer one
    Project project;
    project.windows = m_windows;
    QString error = "The editor could not put its sounds together.";
    if (m_editor.save(project) && writeProject(m_path, project, error))
        return true;
    const QString text = QStringLiteral("Your work could not be kept for the next start. %1\n\n"
                                        "Save it as a document, or make room on the disk and close the window again.");
    return NS_Utilities::ask(&m_window, m_window.windowTitle(), text.arg(error),
                             QMessageBox::Cancel | QMessageBox::Discard, QMessageBox::Cancel,
                             {{QMessageBox::Discard, "Close and Lose It"}})
           == QMessageBox::Discard;
}
