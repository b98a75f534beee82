#include <QDir>
#include <QFile>
#include <QTemporaryDir>

#include "contsrv/shares/samba_browser.h"
#include "contsrv/shares/shell_command.h"
#include "contsrv/tests/station_fixture.h"

using namespace ContSrv;

using Texts = std::vector<std::string>;

// Stand-ins for the system's programs come first in PATH. Each notes its arguments and the password it was given.
class NetworkSharesTest : public testing::Test {
protected:
    void SetUp() override
    {
        QDir(folder.path()).mkpath("programs");
        QDir(folder.path()).mkpath("shares");
        qputenv("PATH", folder.filePath("programs").toLocal8Bit() + ":" + path);
        qputenv("TEMP", folder.filePath("output").toLocal8Bit());
    }
    void TearDown() override
    {
        qputenv("PATH", path);
        qunsetenv("TEMP");
    }

    void write(const QString& name, const QByteArray& text)
    {
        QFile file(folder.filePath(name));
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        file.write(text);
    }

    void addProgram(const QString& name, const QByteArray& script)
    {
        const QString file = "programs/" + name;
        write(file, "#!/bin/sh\nprintf '%s\\n' \"$@\" \"${PASSWD-none}\" > \"$0.notes\"\n" + script);
        QFile(folder.filePath(file)).setPermissions(QFile::ReadOwner | QFile::WriteOwner | QFile::ExeOwner);
    }

    // What the program noted when it last ran; empty when it has not run since.
    QByteArray takeNotes(const QString& name)
    {
        QFile file(folder.filePath("programs/" + name + ".notes"));
        const QByteArray notes = file.open(QIODevice::ReadOnly) ? file.readAll() : QByteArray();
        file.remove();
        return notes;
    }

    _ContSrvResult mount(const char* host, const char* share, const char* user, const char* password)
    {
        return server.mountShare(host, share, root.c_str(), user, password);
    }

    _ContSrvResult listShares(const char* host, const char* user, const char* password)
    {
        Texts shares;
        return server.listNetworkShares(host, user, password, shares);
    }

    const QByteArray path = qgetenv("PATH");
    QTemporaryDir folder;
    const std::string root = folder.filePath("shares").toStdString();
    EvtSrv::EventPortManager events;
    StationServer server{&events, 128, 0, 0, 1, 0, 0, 0, "", "", true, false};
};

TEST_F(NetworkSharesTest, RunsAProgramOnceAndWithoutAShell)
{
    addProgram("tool", "cat\necho \"$1\"\necho problem >&2\nexit 3\n");
    QDir(folder.path()).mkdir("output");
    qputenv("TEMP", folder.filePath("output/any").toLocal8Bit());
    {
        ShellCommand command({"tool", "$(echo a) ; 'b'"});
        TextFile* output = command.execute(true, true);
        ASSERT_TRUE(output);
        char line[100];
        ASSERT_TRUE(output->fgetc(line, sizeof(line)));
        EXPECT_STREQ(line, "$(echo a) ; 'b'");
        ASSERT_TRUE(output->fgetc(line, sizeof(line)));
        EXPECT_STREQ(line, "problem");
        EXPECT_EQ(command.status(), 3);

        const QFileInfoList files = QDir(folder.filePath("output")).entryInfoList(QDir::Files);
        ASSERT_EQ(files.size(), 1);
        EXPECT_EQ(files[0].permissions() & (QFile::ReadGroup | QFile::WriteGroup | QFile::ReadOther), 0);

        takeNotes("tool");
        EXPECT_EQ(command.execute(true, true), output);
        EXPECT_EQ(takeNotes("tool"), "");
    }
    EXPECT_TRUE(QDir(folder.filePath("output")).isEmpty());

    ShellCommand missing({"no-such-program"});
    EXPECT_TRUE(missing.execute(true, false));
    EXPECT_NE(missing.status(), 0);
}

TEST_F(NetworkSharesTest, KeepsOutputOutOfTheRootFolder)
{
    addProgram("tool", "");
    for (const char* temp : {"/tmp", "none", ""}) {
        qputenv("TEMP", temp);
        ShellCommand command({"tool"});
        const TextFile* output = command.execute(true, false);
        ASSERT_TRUE(output) << temp;
        EXPECT_EQ(QFileInfo(QString::fromStdString(output->getPath())).path(), QDir::tempPath()) << temp;
    }
}

TEST_F(NetworkSharesTest, ListsComputers)
{
    Texts hosts;
    qputenv("PATH", folder.filePath("programs").toLocal8Bit());
    EXPECT_EQ(SambaBrowser().listHosts(hosts), 2);
    qputenv("PATH", folder.filePath("programs").toLocal8Bit() + ":" + path);

    addProgram("avahi-browse", "echo '+;eth0;IPv4;Studio;_smb._tcp;local'\n"
                               "echo '=;eth0;IPv4;Studio;_smb._tcp;local;studio.local;192.168.1.5;445;'\n"
                               "echo '=;eth0;IPv6;Studio;_smb._tcp;local;studio.local;fe80::1;445;'\n"
                               "echo '=;eth0;IPv4;Attic;_smb._tcp;local;attic.local;192.168.1.6;445;\"a;b\"'\n");
    EXPECT_EQ(server.listNetworkHosts(hosts), 1);
    EXPECT_EQ(hosts, (Texts{"studio.local", "attic.local"}));
    EXPECT_EQ(takeNotes("avahi-browse"), "-tpr\n_smb._tcp\nnone\n");

    addProgram("smbclient", "");
    for (const char* host : {"attic.local", "cellar"})
        EXPECT_EQ(listShares(host, "ann", "secret"), 1);
    EXPECT_EQ(server.listNetworkHosts(hosts), 1);
    EXPECT_EQ(hosts, (Texts{"studio.local", "attic.local", "cellar"}));
}

TEST_F(NetworkSharesTest, ListsSharedFolders)
{
    addProgram("smbclient", "echo 'Disk|music|Disk of all'\necho 'IPC|IPC$|Disk'\n"
                            "echo 'Disk|My Samples|'\necho 'Disk|Old Disk 2|'\n");
    Texts shares{"before"};
    EXPECT_EQ(server.listNetworkShares("attic", "ann", "secret", shares), 1);
    EXPECT_EQ(shares, (Texts{"music", "My Samples", "Old Disk 2"}));
    EXPECT_EQ(takeNotes("smbclient"), "-g\n-N\n-L\n//attic\nnone\n");

    qputenv("PATH", folder.filePath("none").toLocal8Bit());
    EXPECT_EQ(server.listNetworkShares("attic", "ann", "secret", shares), 63);
    EXPECT_EQ(shares, Texts());
}

TEST_F(NetworkSharesTest, RemembersALoginWhileItWorks)
{
    addProgram("smbclient", "");
    addProgram("mount.cifs", "");
    EXPECT_EQ(listShares(nullptr, "ann", "secret"), 63);
    EXPECT_EQ(listShares("attic", "", ""), 63);
    EXPECT_EQ(listShares("attic", "ann", "secret"), 1);
    EXPECT_EQ(listShares("attic", "", ""), 1);
    EXPECT_EQ(mount("attic", "music", "", ""), 1);
    const QByteArray mountFolder = folder.filePath("shares/ann@attic/music").toLocal8Bit();
    EXPECT_EQ(takeNotes("mount.cifs"), "//attic/music\n" + mountFolder + "\n-n\n-o\nusername=ann\nsecret\n");
    EXPECT_EQ(server.checkShareMount("attic", "music", root.c_str()), 47);

    addProgram("smbclient", "exit 1");
    EXPECT_EQ(listShares("attic", "", ""), 63);
    addProgram("smbclient", "");
    EXPECT_EQ(listShares("attic", "", ""), 63);
    EXPECT_EQ(server.checkShareMount("attic", "music", root.c_str()), 15);

    // A full table takes no more.
    const std::string password(256, 'p');
    EXPECT_EQ(listShares("first", "ann", password.c_str()), 1);
    EXPECT_EQ(listShares("second", "ann", "secret"), 1);
    EXPECT_EQ(listShares("first", "", ""), 1);
    EXPECT_EQ(listShares("second", "", ""), 63);
}

TEST_F(NetworkSharesTest, MountsIntoFoldersOfTheOwner)
{
    addProgram("mount.cifs", "echo mounted > \"$2/song\"\n");
    EXPECT_EQ(mount("attic", "My Samples", "", ""), 1);
    const QString mounted = folder.filePath("shares/@attic/My Samples");
    EXPECT_EQ(takeNotes("mount.cifs"), "//attic/My Samples\n" + mounted.toLocal8Bit() + "\n-n\n-o\nguest\n\n");
    EXPECT_TRUE(QFile::exists(mounted + "/song"));
    for (const QString& name : {mounted, folder.filePath("shares/@attic")})
        EXPECT_EQ(QFile::permissions(name) & (QFile::ReadGroup | QFile::ExeGroup | QFile::ExeOther), 0);
}

TEST_F(NetworkSharesTest, LosesNothingWhenMountingFails)
{
    addProgram("mount.cifs", "exit 32");
    EXPECT_EQ(mount("attic", "music", "ann", "secret"), 47);
    EXPECT_EQ(mount("attic", std::string(300, 'n').c_str(), "ann", "secret"), 49);
    EXPECT_FALSE(QFile::exists(folder.filePath("shares/ann@attic"))) << "nothing is left of it";

    QDir(folder.path()).mkpath("shares/ann@attic");
    write("shares/ann@attic/music", "a file of the caller");
    EXPECT_EQ(mount("attic", "music", "ann", "secret"), 49);
    EXPECT_TRUE(QFile::exists(folder.filePath("shares/ann@attic/music")));

    // Without a place for its output the program does not run.
    addProgram("mount.cifs", "");
    qputenv("TEMP", folder.filePath("none/output").toLocal8Bit());
    EXPECT_EQ(mount("attic", "samples", "ann", "secret"), 47);
}

TEST_F(NetworkSharesTest, RefusesTextsThatNameSomethingElse)
{
    addProgram("smbclient", "");
    addProgram("mount.cifs", "");
    const struct {
        const char *host, *share, *user;
        int listed;
    } cases[] = {{"attic,uid=0", "music", "ann", 63},  {"attic/other", "music", "ann", 63},
                 {"attic\\other", "music", "ann", 63}, {"", "music", "ann", 63},
                 {"attic", "music", "ann,uid=0", 63},  {"attic", "music,uid=0", "ann", 1},
                 {"attic", "music/private", "ann", 1}, {"attic", "", "ann", 1}};
    for (const auto& [host, share, user, listed] : cases) {
        EXPECT_EQ(mount(host, share, user, "secret"), 15) << host << share << user;
        EXPECT_EQ(listShares(host, user, "secret"), listed) << host << user;
        EXPECT_EQ(takeNotes("smbclient").isEmpty(), listed == 63);
    }
    EXPECT_EQ(takeNotes("mount.cifs"), "");
}

TEST_F(NetworkSharesTest, UnmountingRemovesOnlyEmptyFolders)
{
    addProgram("smbclient", "");
    EXPECT_EQ(listShares("known", "ann", "secret"), 1);
    for (const char* name : {"ann@attic/empty", "ann@attic/full", "ann@known/empty"})
        QDir(folder.filePath("shares")).mkpath(name);
    write("shares/ann@attic/full/song", "");
    write("shares/ann@attic/file", "");
    const struct {
        const char* name;
        int result;
        bool stays;
    } cases[] = {{"/ann@attic/empty/", 15, false},
                 {"/ann@attic/full", 15, true},
                 {"/ann@attic/file", 15, true},
                 {"/ann@known/empty", 47, true},
                 {"/ann@known/empty/", 47, true}};
    for (const auto& [name, result, stays] : cases) {
        EXPECT_EQ(server.unmountShare((root + name).c_str()), result) << name;
        EXPECT_EQ(QFile::exists(QString::fromStdString(root + name)), stays) << name;
    }
    EXPECT_EQ(server.unmountShare(nullptr), 15);
}
