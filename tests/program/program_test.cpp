#include <csignal>

#include <gtest/gtest.h>

#include <QDeadlineTimer>
#include <QDir>
#include <QProcess>
#include <QTemporaryDir>

#include <sys/resource.h>
#include <unistd.h>

#include "host/project_file.h"

namespace {

constexpr int longestRun = 600000; // in milliseconds; a busy computer gives the program little time

// A temporary home, in which the program is started again and again.
class Program : public testing::Test {
protected:
    // Variables for the stand-in user, such as "TYPE=10"
    void start(QProcess& program, const QStringList& arguments, const QStringList& variables = {})
    {
        QProcessEnvironment environment = QProcessEnvironment::systemEnvironment();
        environment.insert("HOME", home.path());
        environment.insert("XDG_CONFIG_HOME", home.filePath("config"));
        environment.insert("XDG_DATA_HOME", home.filePath("data"));
        environment.insert("XDG_RUNTIME_DIR", home.path());
        environment.insert("QT_QPA_PLATFORM", "offscreen");
        environment.insert("QT_PLUGIN_PATH", PLUGINS);
        environment.insert("QT_QPA_GENERIC_PLUGINS", "stand_in_user");
        environment.insert("LSAN_OPTIONS", "suppressions=" SUPPRESSIONS ":print_suppressions=0");
        for (const QString& variable : variables)
            environment.insert(variable.section('=', 0, 0), variable.section('=', 1));

        program.setProcessEnvironment(environment);
        program.setChildProcessModifier([limit = largestFile] {
            setpgid(0, 0);
            const rlimit size{limit, limit};
            setrlimit(RLIMIT_FSIZE, &size);
            std::signal(SIGXFSZ, SIG_IGN); // makes writing fail, as on a full disk
        });
        program.start(PROGRAM, QStringList("--simulated-device") + arguments);
        ASSERT_TRUE(program.waitForStarted());
    }

    void run(const QStringList& arguments, const QStringList& variables = {})
    {
        QProcess program;
        start(program, arguments, variables);
        const auto group = static_cast<pid_t>(program.processId());
        const bool ended = program.waitForFinished(longestRun);
        said = program.readAllStandardOutput();
        const std::string complaints = program.readAllStandardError().toStdString();
        EXPECT_TRUE(ended) << said.toStdString() << complaints;
        EXPECT_EQ(program.exitCode(), 0) << complaints;
        EXPECT_EQ(complaints.find("goes on without"), std::string::npos) << complaints;
        EXPECT_EQ(kill(-group, SIGKILL), -1) << "something is still running";
    }

    QTemporaryDir home;
    QByteArray said;
    QString project = home.filePath("data/corda-unit-kv-editor/session.project");
    rlim_t largestFile = RLIM_INFINITY;
};

// Waits until the stand-in user says this.
bool waitUntil(QProcess& program, const QByteArray& text)
{
    const QDeadlineTimer end(longestRun);
    while (!end.hasExpired()) {
        while (program.canReadLine()) {
            if (program.readLine().contains(text))
                return true;
        }
        program.waitForReadyRead(50);
    }
    return false;
}

} // namespace

TEST_F(Program, CarriesOutEveryMenuEntryAndKeepsItsSession)
{
    run({});
    EXPECT_TRUE(said.contains("[&New]") && said.contains("[Save &As...]")) << said.toStdString();
    const QString document = home.filePath("Untitled 1.K1D");
    EXPECT_TRUE(QFile::exists(document)) << said.toStdString();
    ASSERT_TRUE(QFile::exists(project));

    run({document}, {"CLOSE_AFTER=1500"});
    EXPECT_TRUE(said.isEmpty()) << "it complains: " << said.toStdString();
    run({}, {"TYPE=44\r", "CLOSE_AFTER=3000"});
    run({document}, {"DOCUMENT=Untitled 1.K1D", "CLOSE_AFTER=100"});
    EXPECT_TRUE(said.startsWith("Save changes to /") && said.contains(".K1D?\n")) << said.toStdString();
    QFile damaged(project);
    ASSERT_TRUE(damaged.open(QIODevice::ReadWrite) && damaged.resize(damaged.size() / 2));
    damaged.close();
    run({}, {"CLOSE_AFTER=1500"});
    EXPECT_TRUE(said.contains("could not be opened")) << said.toStdString();
    EXPECT_EQ(QDir(QFileInfo(project).path()).entryList({"session.project.*-*"}).size(), 1)
        << "the damaged one is kept";
}

// The window is closed at another moment each time, while the unit answers.
TEST_F(Program, StartsAndEndsAgainAndAgain)
{
    for (int i = 0; i < 20 && !HasFailure(); ++i)
        run({}, {"CLOSE_AFTER=" + QString::number(i * 75)});
}

TEST_F(Program, KeepsWorkThatNobodySaved)
{
    run({}, {"TYPE=44", "CLOSE_AFTER=3000"}); // without Return
    QProcess program;
    start(program, {}, {"TYPE=55\r", "HOLD=", "CLOSE_AFTER=60000"});
    EXPECT_TRUE(waitUntil(program, "level 44"));
    QString error;
    const auto before = readProject(project, error);
    for (const QDeadlineTimer end(longestRun); readProject(project, error) == before && !end.hasExpired();)
        program.waitForReadyRead(100);
    program.kill();
    program.waitForFinished();
    run({"-session", "10d3_1"}, {"TYPE=", "CLOSE_AFTER=3000"}); // a desktop starts programs like this after a login
    EXPECT_EQ(said, "level 55\n");
}

TEST_F(Program, StaysOpenWhenItsWorkCannotBeKept)
{
    largestFile = 1'000'000;
    QProcess program;
    start(program, {}, {"CLOSE_AFTER=3000"});
    for (int time = 0; time < 2; ++time) // the window must stay open after the first answer
        EXPECT_TRUE(waitUntil(program, "File too large."));
    program.kill();
    program.waitForFinished();
}

TEST_F(Program, SaysAtTheStartWhereItsWorkCannotBeKept)
{
    QFile inTheWay(home.filePath("data"));
    ASSERT_TRUE(inTheWay.open(QIODevice::WriteOnly));
    QProcess program;
    start(program, {}, {"CLOSE_AFTER=60000"});
    EXPECT_TRUE(waitUntil(program, QFileInfo(project).path().toUtf8()));
    program.kill();
    program.waitForFinished();
}

TEST_F(Program, MagnifiesItsWindowsAsFarAsItIsTold)
{
    QProcess program;
    start(program, {"--scale", "2.5"}, {"TELL_WHEN_USABLE=1"});
    EXPECT_TRUE(waitUntil(program, "usable at scale 2.5"));
    program.kill();
    program.waitForFinished();
}

// A lock may be left by a program that has ended, on this system or on another one.
TEST_F(Program, SaysThatItIsOpenAlready)
{
    ASSERT_TRUE(QDir().mkpath(QFileInfo(project).path()));
    const QByteArray lefts[] = {"", "1\ncorda-unit-kv-editor\nanother-computer\n" + QByteArray(32, 'a') + "\nb\n"};
    for (const QByteArray& left : lefts) {
        QFile lock(project + ".lock");
        ASSERT_TRUE(lock.open(QIODevice::WriteOnly | QIODevice::Truncate) && lock.write(left) == left.size());
        lock.close();
        QProcess first;
        start(first, {}, {"TYPE=", "CLOSE_AFTER=60000"});
        EXPECT_TRUE(waitUntil(first, "level")) << left.toStdString();
        for (const bool hasDocument : {false, true}) {
            QProcess second;
            start(second, hasDocument ? QStringList(lock.fileName()) : QStringList());
            const QByteArray advice = hasDocument ? " Choose Open in its File menu." : "";
            EXPECT_TRUE(waitUntil(second, "The editor is already open." + advice + " (there is no editor)"));
            second.waitForFinished(longestRun);
            EXPECT_EQ(second.exitCode(), EXIT_FAILURE);
        }
        first.kill();
        first.waitForFinished();
    }
}
