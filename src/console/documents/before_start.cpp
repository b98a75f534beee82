#include "console/documents/before_start.h"

#include <algorithm>
#include <filesystem>

#include <QDateTime>
#include <QDir>
#include <QRegularExpression>

#include "console/foundation/gui_wait.h"
#include "console/foundation/wait_cursor.h"
#include "utilities/directories.h"
#include "utilities/file_replacement.h"

using namespace std::chrono_literals;

namespace {

constexpr auto longestWait = 30s; // for a disk that doesn't answer
constexpr int keptSum = 30;
constexpr qsizetype longestName = 255; // in bytes, as file systems count them

const QString extension = QStringLiteral(".K1D");
const QString endingOfChoices = " (edited)" + extension;

QString folder()
{
    return QDir(NS_Utilities::documentsFolder()).filePath("Before Start");
}

bool isNameOfCopy(const QString& name)
{
    static const QRegularExpression timeAndTitle("^\\d{4}-\\d\\d-\\d\\d \\d\\d\\.\\d\\d\\.\\d\\d .*\\.K1D$");
    return timeAndTitle.match(name).hasMatch();
}

// Copies with a future date come last: the clock was wrong when they were made.
QStringList copiesFromNewest(BeforeStart::Cause cause)
{
    QStringList names = QDir(folder()).entryList(QDir::Files, QDir::Name | QDir::Reversed);
    const QString tomorrow = QDate::currentDate().addDays(1).toString(Qt::ISODate);
    std::ranges::stable_partition(names, [&](const QString& name) { return name < tomorrow; });
    QStringList copies;
    for (const QString& name : names) {
        if (isNameOfCopy(name) && name.endsWith(endingOfChoices) == (cause == BeforeStart::Choice))
            copies += QDir(folder()).filePath(name);
    }
    return copies;
}

QString shortened(QString title, qsizetype bytes)
{
    while (title.toUtf8().size() > bytes)
        title.chop(title.back().isLowSurrogate() ? 2 : 1);
    return title;
}

// Moves the time in the name on until the name is free: two transfers can begin within a second.
QString newPath(QString title, const QString& ending)
{
    if (title.endsWith(extension, Qt::CaseInsensitive))
        title.chop(extension.size());
    for (QDateTime time = QDateTime::currentDateTime();; time = time.addSecs(1)) {
        const QString name = time.toString("yyyy-MM-dd hh.mm.ss ");
        const QString path =
            QDir(folder()).filePath(name + shortened(title, longestName - name.size() - ending.size()) + ending);
        if (!QFile::exists(path))
            return path;
    }
}

// Compares the last bytes first: a document ends with a checksum, so they tell other documents at once.
bool holds(const QString& path, const QByteArray& document)
{
    const qsizetype start = std::max<qsizetype>(document.size() - 4096, 0);
    QFile file(path);
    return file.size() == document.size() && file.open(QIODevice::ReadOnly) && file.seek(start)
           && file.readAll() == document.sliced(start) && file.seek(0) && file.readAll() == document;
}

} // namespace

QString BeforeStart::keep(const QByteArray& document, const QString& title, Cause cause)
{
    std::error_code error;
    std::filesystem::create_directories(QFile::encodeName(folder()).toStdString(), error);
    if (error)
        return QString::fromStdString(error.message());

    const QString path = newPath(title, cause == Choice ? endingOfChoices : extension);
    const QStringList older = copiesFromNewest(cause);
    const auto same = std::ranges::find_if(older, [&](const QString& copy) { return holds(copy, document); });
    if (same != older.end()) {
        QFile::rename(*same, path); // if this fails, the copy keeps its old name
        return {};
    }
    NS_Utilities::FileReplacement file(path);
    if (!file.open() || !file.commit(document))
        return file.errorString();
    for (const QString& copy : older.mid(keptSum - 1)) // the new copy stays, even if the clock is wrong
        QFile::remove(copy);
    return {};
}

bool BeforeStart::hasCopy(const QString& path)
{
    const QFileInfo file(path);
    return isNameOfCopy(file.fileName()) && file.dir() == QDir(folder());
}

BeforeStart::Writer::Result BeforeStart::Writer::saveAll(std::vector<Copy> copies)
{
    Result result{std::move(copies), {}};
    std::erase_if(result.unsaved, [&](const Copy& copy) {
        result.faultOfLast = keep(copy.document, copy.title, copy.cause);
        return result.faultOfLast.isEmpty();
    });
    return result;
}

// If the disk doesn't answer, gives up, so that the program ends. Before that, the user can't start it again.
BeforeStart::Writer::~Writer()
{
    if (m_result.valid() && m_result.wait_for(longestWait) != std::future_status::ready)
        new std::shared_future(m_result); // Is never deleted, since that would wait for the thread.
    else if (m_result.valid())
        saveAll(m_result.get().unsaved);
}

void BeforeStart::Writer::write(Copy copy)
{
    auto saveAfter = [before = m_result, copy = std::move(copy)]() mutable {
        std::vector<Copy> copies;
        if (before.valid())
            copies = std::exchange(before, {}).get().unsaved;
        copies.push_back(std::move(copy));
        return saveAll(std::move(copies));
    };
    m_result = std::async(std::launch::async, std::move(saveAfter)).share();
}

QString BeforeStart::Writer::faultOfLast()
{
    if (!m_result.valid())
        return {};
    const WaitCursor cursor;
    const std::shared_future<Result> last = m_result;
    const auto isSaved = [&last](std::chrono::milliseconds time) {
        return last.wait_for(time) == std::future_status::ready;
    };
    return GuiWait::until(isSaved, longestWait) ? last.get().faultOfLast : QObject::tr("the disk doesn't answer");
}
