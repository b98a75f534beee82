#include "host/editor_component.h"

#include <atomic>

#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QTemporaryDir>

#include <gtest/gtest.h>

#include "multimedia_midi/memory_ports.h"
#include "utilities/document.h"

namespace {

// Changes are told a little later.
bool staysDirty(EditorComponent& editor)
{
    const QDeadlineTimer end(200);
    while (!end.hasExpired())
        QCoreApplication::processEvents(QEventLoop::AllEvents, 10);
    return editor.document()->DSL_documentDirty();
}

} // namespace

TEST(EditorComponent, RemembersItsDocumentAndThatItWasChanged)
{
    setMidiBackEnd(std::make_shared<MemoryPorts>());
    QString error;
    QString path = "/songs/a.K1D";
    Project project;
    for (const bool edited : {true, false}) {
        EditorComponent editor(EDITOR_FOLDER);
        ASSERT_TRUE(editor.start(error)) << error.toStdString();
        if (edited) {
            editor.document()->DSL_updateDocumentStatus(path);
            editor.document()->DSL_setFileHash("hash");
            editor.markUnsaved();
            ASSERT_TRUE(editor.save(project));
        } else {
            ASSERT_TRUE(editor.load(project));
        }
        EXPECT_TRUE(staysDirty(editor));
        EXPECT_TRUE(editor.document()->DSL_documentSaved());
        EXPECT_EQ(editor.document()->DSL_documentPath(), path);
        EXPECT_EQ(editor.document()->DSL_fileHash(), "hash");
    }
}

TEST(EditorComponent, TalksToADeviceThatIsPluggedInLater)
{
    const auto ports = std::make_shared<MemoryPorts>();
    setMidiBackEnd(ports);
    std::atomic<int> heard = 0;
    std::vector<MidiConnection> device;
    EditorComponent editor(EDITOR_FOLDER);
    QString error;
    ASSERT_TRUE(editor.start(error)) << error.toStdString();

    const auto talks = [&heard] {
        const QDeadlineTimer end(5000);
        for (heard = 0; heard == 0 && !end.hasExpired();)
            QCoreApplication::processEvents(QEventLoop::AllEvents, 10);
        return heard > 0;
    };
    for (int time = 0; time < 2; ++time) {
        for (int port = 1; port <= 4; ++port) {
            const QString name = QString("DREVAN CORDA-U KV Port%1").arg(port);
            device.push_back(ports->addInput(name));
            device.push_back(ports->addOutput(name, [&heard, port](MidiBytes) { heard += port == 4; }));
        }
        EXPECT_TRUE(talks());
        device.clear();
    }
}

TEST(ProjectFile, IsReadWholeOrNotAtAll)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("a.project");
    QString error;
    const Project written{"sounds", "windows", true, "/songs/a.K1D", "hash"};
    ASSERT_TRUE(writeProject(path, written, error));
    EXPECT_EQ(readProject(path, error), written);

    QFile file(path);
    ASSERT_TRUE(file.resize(file.size() - 2));
    EXPECT_FALSE(readProject(path, error));
    for (const quint32 version : {1, 2}) { // as older versions wrote it
        ASSERT_TRUE(file.open(QIODevice::WriteOnly));
        QDataStream stream(&file);
        stream << quint32(0x4B565052) << version << written.editor << written.windows << written.isUnsaved;
        if (version > 1)
            stream << written.document;
        file.close();
        EXPECT_EQ(readProject(path, error),
                  (Project{"sounds", "windows", true, version > 1 ? written.document : "", {}}));
    }
    EXPECT_FALSE(writeProject(folder.filePath("missing/a.project"), {}, error));
    EXPECT_FALSE(error.isEmpty());
}
