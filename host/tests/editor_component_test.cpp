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

TEST(EditorComponent, RemembersThatWorkWasNotSavedAsADocument)
{
    setMidiBackEnd(std::make_shared<MemoryPorts>());
    QString error;
    Project project;
    for (const bool edited : {true, false}) {
        EditorComponent editor(EDITOR_FOLDER);
        ASSERT_TRUE(editor.start(error)) << error.toStdString();
        if (edited) {
            editor.markUnsaved();
            ASSERT_TRUE(staysDirty(editor));
            ASSERT_TRUE(editor.save(project));
        } else {
            ASSERT_TRUE(editor.load(project));
            EXPECT_TRUE(staysDirty(editor));
        }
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
    ASSERT_TRUE(writeProject(path, {"sounds", "windows", true}, error));
    const auto project = readProject(path, error);
    ASSERT_TRUE(project);
    EXPECT_EQ(project->editor, "sounds");
    EXPECT_EQ(project->windows, "windows");
    EXPECT_TRUE(project->isUnsaved);

    QFile file(path);
    ASSERT_TRUE(file.resize(file.size() - 2));
    EXPECT_FALSE(readProject(path, error));
    EXPECT_FALSE(writeProject(folder.filePath("missing/a.project"), {}, error));
    EXPECT_FALSE(error.isEmpty());
}
