#include <filesystem>
#include <fstream>

#include <QElapsedTimer>
#include <QProcess>
#include <QTemporaryDir>
#include <benchmark/benchmark.h>

namespace {

// A copy of the program, as users have it. The system loads a file that was only just linked in far larger pieces.
class InstalledProgram {
public:
    InstalledProgram()
    {
        std::filesystem::copy(PROGRAM_FOLDER, folder("bin"), std::filesystem::copy_options::recursive);
        m_environment = QProcessEnvironment::systemEnvironment();
        m_environment.insert("HOME", m_home.path());
        m_environment.insert("XDG_CONFIG_HOME", m_home.filePath("config"));
        m_environment.insert("XDG_DATA_HOME", m_home.filePath("data"));
        m_environment.insert("XDG_RUNTIME_DIR", m_home.path());
        m_environment.insert("QT_PLUGIN_PATH", PLUGINS);
        m_environment.insert("QT_QPA_GENERIC_PLUGINS", "stand_in_user");
        m_environment.insert("TELL_WHEN_USABLE", "1");
        if (m_environment.contains("DISPLAY"))
            m_environment.remove("QT_QPA_PLATFORM");
    }

    void start(QProcess& program, int scale) const
    {
        program.setProcessEnvironment(m_environment);
        program.start(m_home.filePath("bin/corda-unit-kv-editor"), {"--scale", QString::number(scale)});
    }

private:
    std::string folder(const char* name) const { return m_home.filePath(name).toStdString(); }

    QTemporaryDir m_home;
    QProcessEnvironment m_environment;
};

// Returns the processor time of the main thread, which does nearly everything. Unlike the elapsed time, it hardly
// depends on what else is running.
double processorMilliseconds(qint64 process)
{
    std::ifstream schedule("/proc/" + std::to_string(process) + "/schedstat");
    double nanoseconds = 0;
    schedule >> nanoseconds;
    return nanoseconds / 1e6;
}

double proportionalMegabytes(qint64 process)
{
    std::ifstream memory("/proc/" + std::to_string(process) + "/smaps_rollup");
    for (std::string word; memory >> word;) {
        double kilobytes = 0;
        if (word == "Pss:" && memory >> kilobytes)
            return kilobytes / 1024;
    }
    return 0;
}

// Measures from the start until the editor can be used, with the sounds of the last session. The limits are 0.35 s and
// 55 MB, or 0.45 s and 75 MB with a window of twice the size. It needs a display, such as that of xvfb-run.
void startTheProgram(benchmark::State& state)
{
    const InstalledProgram installed;
    const int scale = static_cast<int>(state.range(0));
    double processorTime = 0;
    double memory = 0;
    bool isFirst = true; // the first start makes the session that the others open
    for (auto _ : state) {
        for (bool counts = false; !counts; isFirst = false) {
            QProcess program;
            QElapsedTimer time;
            time.start();
            installed.start(program, scale);
            if (!program.waitForReadyRead(60000) || !program.readAllStandardOutput().contains("usable")) {
                state.SkipWithError(program.readAllStandardError().constData());
                return;
            }
            counts = !isFirst;
            if (counts) {
                state.SetIterationTime(static_cast<double>(time.nsecsElapsed()) / 1e9);
                processorTime += processorMilliseconds(program.processId());
                memory += proportionalMegabytes(program.processId());
            }
            program.terminate();
            program.waitForFinished(60000);
        }
    }
    state.counters["processor ms"] = benchmark::Counter(processorTime, benchmark::Counter::kAvgIterations);
    state.counters["PSS in MB"] = benchmark::Counter(memory, benchmark::Counter::kAvgIterations);
}

BENCHMARK(startTheProgram)->Arg(1)->Arg(2)->Iterations(10)->UseManualTime()->Unit(benchmark::kMillisecond);

} // namespace
