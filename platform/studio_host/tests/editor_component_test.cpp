/*
 * Checks that the unsaved state of an editor survives saving to a project and loading into a new
 * editor, and that project files are written and read completely or rejected with a failure.
 */
#include "studio_host/editor_component.h"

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
    // Runs for the full 200 ms even if the document is dirty at once, so that a late change that
    // resets the state is noticed.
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
    // The edited round must come first: it fills the project that the second round loads.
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

TEST(ProjectFile, IsReadWholeOrNotAtAll)
{
    const QTemporaryDir folder;
    const QString path = folder.filePath("a.project");
    QString error;
    ASSERT_TRUE(writeProject(path, {"sounds", "windows", true}, error));
    const auto project = readProject(path, error);
    // Ends the test if reading failed, since the next lines look into the project.
    ASSERT_TRUE(project);
    EXPECT_EQ(project->editor, "sounds");
    EXPECT_EQ(project->windows, "windows");
    EXPECT_TRUE(project->isUnsaved);

    QFile file(path);
    // Cuts off the last two bytes, so that the start of the file is still intact.
    ASSERT_TRUE(file.resize(file.size() - 2));
    EXPECT_FALSE(readProject(path, error));
    EXPECT_FALSE(writeProject(folder.filePath("missing/a.project"), {}, error));
    EXPECT_FALSE(error.isEmpty());
}
