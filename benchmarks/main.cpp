/*
 * Runs the registered benchmarks in an offscreen QApplication, after a TemporaryHome has been made
 * for them.
 */
#include <QApplication>
#include <benchmark/benchmark.h>

#include "support/temporary_home.h"

int main(int argc, char** argv)
{
    const TemporaryHome home;
    qputenv("QT_QPA_PLATFORM", "offscreen");
    QApplication application(argc, argv);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
