#include <csignal>

#include <gtest/gtest.h>

#include <QDir>
#include <QProcess>
#include <QTemporaryDir>

#include <unistd.h>

namespace {

// A home with a program that is started in it again and again.
class Program : public testing::Test {
protected:
    void run(const QStringList& arguments, const QString& closeAfter = {})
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
        if (!closeAfter.isNull())
            environment.insert("CLOSE_AFTER", closeAfter);

        QProcess program;
        program.setProcessEnvironment(environment);
        program.setChildProcessModifier([] { setpgid(0, 0); });
        program.start(PROGRAM, QStringList("--simulated-device") + arguments);
        ASSERT_TRUE(program.waitForStarted());
        const auto group = static_cast<pid_t>(program.processId());
        const bool ended = program.waitForFinished(60000);
        said = program.readAllStandardOutput();
        const std::string complaints = program.readAllStandardError().toStdString();
        EXPECT_TRUE(ended) << said.toStdString() << complaints;
        EXPECT_EQ(program.exitCode(), 0) << complaints;
        EXPECT_EQ(complaints.find("goes on without"), std::string::npos) << complaints;
        EXPECT_EQ(kill(-group, SIGKILL), -1) << "something is still running";
    }

    QTemporaryDir home;
    QByteArray said;
};

} // namespace

TEST_F(Program, CarriesOutEveryMenuEntryAndKeepsItsSession)
{
    run({});
    EXPECT_TRUE(said.contains("[&New]") && said.contains("[Save &As...]")) << said.toStdString();
    const QString document = home.filePath("Untitled 1.K1D");
    EXPECT_TRUE(QFile::exists(document)) << said.toStdString();
    const QString project = home.filePath("data/corda-unit-kv-editor/session.project");
    ASSERT_TRUE(QFile::exists(project));

    run({document}, "1500");
    EXPECT_TRUE(said.isEmpty()) << "it complains: " << said.toStdString();
    QFile damaged(project);
    ASSERT_TRUE(damaged.open(QIODevice::ReadWrite) && damaged.resize(damaged.size() / 2));
    damaged.close();
    run({}, "1500");
    EXPECT_TRUE(said.contains("could not be opened")) << said.toStdString();
    EXPECT_EQ(QDir(QFileInfo(project).path()).entryList({"session.project.*"}).size(), 1) << "the damaged one is kept";
}

// Each time at another moment, while the unit answers.
TEST_F(Program, StartsAndEndsAgainAndAgain)
{
    for (int i = 0; i < 20 && !HasFailure(); ++i)
        run({}, QString::number(i * 75));
}
