#include <benchmark/benchmark.h>

#include "console/tests/framework.h"

namespace {

// The user's banks are full from the start: 384 normal voices and 32 drum voices.
struct Editor : Framework {
    Editor() { memory().saveDocumentData(&document); }

    QByteArray document;
};

void saveADocument(benchmark::State& state)
{
    Editor editor;
    for (auto _ : state) {
        if (!editor.memory().saveDocumentData(&editor.document))
            state.SkipWithError("the document was not saved");
    }
    state.counters["megabytes"] = editor.document.size() / 1e6;
}

void loadADocument(benchmark::State& state)
{
    Editor editor;
    for (auto _ : state) {
        if (!editor.memory().loadDocumentData(editor.document))
            state.SkipWithError("the document was not loaded");
    }
}

// Happens at each first edit, and every two seconds.
void compareWithTheFile(benchmark::State& state)
{
    Editor editor;
    for (auto _ : state)
        benchmark::DoNotOptimize(editor.memory().applicationObject()->DSL_documentDirty());
}

// Measures an edit with its Undo. Each has the document compared with its file.
void editAndUndo(benchmark::State& state)
{
    constexpr ValueAddress volume{"kMultiPartParam8/kVolume"};
    Editor editor;
    EditorMemory& memory = editor.memory();
    for (auto _ : state) {
        edit(memory, volume, 33, 3);
        memory.applicationObject()->updateEditFlags();
        memory.MAPI_performUndoRedo(true);
    }
}

// Measures what happens before another sound replaces an edited one. The thread that receives from the device does it,
// too.
void copyBeforeAnotherSound(benchmark::State& state)
{
    Editor editor;
    editor.memory().setValue("kMultiPartParam8/kVolume", 33, 2);
    for (auto _ : state) {
        editor.memory().core().edited.copyBefore();
        editor.memory().core().edited.saveNeededCopiesNow(); // drops the copy
    }
}

} // namespace

BENCHMARK(saveADocument)->Unit(benchmark::kMillisecond);
BENCHMARK(loadADocument)->Unit(benchmark::kMillisecond);
BENCHMARK(compareWithTheFile)->Unit(benchmark::kMillisecond);
BENCHMARK(editAndUndo)->Unit(benchmark::kMillisecond);
BENCHMARK(copyBeforeAnotherSound)->Unit(benchmark::kMillisecond);
