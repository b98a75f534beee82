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

constexpr auto lookInterval = 2s;   // for changes
constexpr auto retryInterval = 30s; // on a disk that was full

// Takes the project over, whose sounds need 2 MB, so that nothing of it stays when the work is done.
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

// The system frees the lock with the program, however that ends. What the file says, or whose it is, does not matter.
bool Session::isOnlyOne()
{
    if (!m_lock.open(QIODevice::ReadWrite) && !m_lock.open(QIODevice::ReadOnly))
        return true; // a full disk is no other program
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
    if (!document.isEmpty() && !m_window.isHidden()) // closed meanwhile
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
    // People should hear before they begin, not when all is done, that their work can't be kept.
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
    // The next one must not take its place: somebody may still get the sounds out of it.
    const QString kept = m_path + QDateTime::currentDateTime().toString("'.'yyyyMMdd-HHmmss");
    QFile::rename(m_path, kept);
    QMessageBox::warning(
        &m_window, m_window.windowTitle(),
        QStringLiteral("What you did last time could not be opened. %1\n\nThe file is kept as %2.").arg(error, kept));
}

// While people work. Comparing finds every change, whoever made it; what the disk needs its time for is done elsewhere.
void Session::keepProject()
{
    const bool isWriting = m_writing.valid() && m_writing.wait_for(0s) != std::future_status::ready;
    if (isWriting)
        return;
    // People hear of a failure when they close the window. Until then the disk may get room again.
    if (m_writing.valid())
        m_clock.setInterval(m_writing.get() ? lookInterval : retryInterval);
    Project project;
    project.windows = m_windows;
    if (!m_editor.save(project))
        return;
    m_windows = project.windows;
    m_writing = std::async(std::launch::async, writeIfChanged, m_path, std::move(project));
}

bool Session::saveProject()
{
    NS_Utilities::acceptTypedText();
    if (m_writing.valid())
        m_writing.wait(); // or the older project would take the newer one's place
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
