#include <benchmark/benchmark.h>

#include <QTest>

#include "console/tests/simulated_device.h"
#include "mainEditor_addon/library_browser/LibraryProgram.h"
#include "mainEditor_addon/shell/main_window.h"

// The libraries to choose sounds from, over the main window and without a device.

namespace {

struct Editor {
    Editor()
    {
        window.Attach(&framework.memory());
        window.selectMultiPart(0, true);
        window.show();
        QCoreApplication::processEvents();
    }
    template <class Library> Library& open(LibraryKind kind)
    {
        window.openLibrary(kind);
        LibrarySuperClass* library = window.library(kind);
        waitUntil([library] { return library->isVisible(); });
        return dynamic_cast<Library&>(*library);
    }

    Framework framework;
    MainEditorIEditorExtensions window{nullptr, nullptr};
};

// Measures until the next voice is loaded and all views show it.
void chooseVoiceByKey(benchmark::State& state)
{
    Editor editor;
    editor.open<LibraryProgram>(LibraryKind::Voice);
    QWidget* list = QApplication::focusWidget();
    EditorMemory& memory = editor.framework.memory();
    int program = 0;
    for (auto _ : state) {
        QTest::keyClick(list, program == 0 ? Qt::Key_Down : Qt::Key_Up);
        program = 1 - program;
        waitUntil([&] { return memory.value("kMultiPartVoice/kProgramNumber") == program; });
        QCoreApplication::processEvents();
    }
}

void changeGrouping(benchmark::State& state, LibraryKind kind)
{
    Editor editor;
    auto& library = editor.open<LibraryProgram>(kind);
    for (auto _ : state) {
        library.setGroupMode(LibraryProgram::ByBank + LibraryProgram::ByCategory - library.groupMode());
        QCoreApplication::processEvents();
    }
}

BENCHMARK(chooseVoiceByKey)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changeGrouping, Voice, LibraryKind::Voice)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changeGrouping, Arpeggio, LibraryKind::Arpeggio)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(changeGrouping, Wave, LibraryKind::Wave)->Unit(benchmark::kMillisecond);

} // namespace
