#include <QFile>
#include <QTemporaryDir>
#include <benchmark/benchmark.h>

#include "console/tests/framework.h"
#include "support/corda_files.h"

namespace {

// Makes a file with as many voices as it can have. Documents have them from the start.
std::string fullFile(EditorMemory& memory, const std::string& ending)
{
    if (ending == ".K1D") {
        QByteArray document;
        memory.saveDocumentData(&document);
        return document.toStdString();
    }
    if (ending == ".N3D") {
        std::string file(553550, '\1');
        return file.replace(0, 16, std::string("Z1488 VCE V1.00", 16));
    }
    std::vector<CordaFiles::Item> voices, drums;
    for (unsigned program = 0; program < 256; ++program)
        voices.push_back({"Some Voice", (program < 128 ? 0x80000 : 0x90000) + program % 128, std::string(948, '\1')});
    for (unsigned program = 0; program < 32; ++program)
        drums.push_back({"Some Kit", program, std::string(5065, '\1')});
    std::string file = CordaFiles::makeProject({{"NVC", voices}, {"DVC", drums}});
    file.resize(524750);
    return file;
}

struct Import : Framework {
    explicit Import(const std::string& ending) : path(folder.filePath("voices") + ending.c_str())
    {
        const std::string bytes = fullFile(memory(), ending);
        QFile file(path);
        if (file.open(QIODevice::WriteOnly))
            file.write(bytes.data(), static_cast<qint64>(bytes.size()));
    }

    QTemporaryDir folder;
    QString path;
    std::map<unsigned, std::string> names;
};

void listAFile(benchmark::State& state, const char* ending)
{
    Import import(ending);
    for (auto _ : state)
        if (import.memory().importFileEntries(import.path, &import.names) != S_OK || import.names.size() < 288)
            state.SkipWithError("not all voices were listed");
}

// Imports one voice at a time, as the import window does. The file's last bank is the slowest.
void importABank(benchmark::State& state, const char* ending)
{
    Import import(ending);
    import.memory().importFileEntries(import.path, &import.names);
    const int firstVoice = import.names.contains(0x3F0A00) ? 0x3F0A00 : 0x3F0900;
    for (auto _ : state) {
        for (int program = 0; program < 128; ++program) {
            QByteArray voice;
            if (import.memory().importFileEntry(import.path, firstVoice + program, &voice) != S_OK
                || import.memory().writeContentData("16:256:Some Voice", voice, 10, program) != S_OK)
                state.SkipWithError("a voice was not imported");
        }
    }
}

} // namespace

BENCHMARK_CAPTURE(listAFile, own, ".K1D")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(listAFile, keyboards, ".N4D")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(listAFile, unit, ".N3D")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(importABank, own, ".K1D")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(importABank, keyboards, ".N4D")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(importABank, unit, ".N3D")->Unit(benchmark::kMillisecond);
