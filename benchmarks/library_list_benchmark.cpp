#include <QApplication>
#include <QTest>
#include <QWheelEvent>
#include <benchmark/benchmark.h>

#include "widgets/library_list/CLibraryList.h"

namespace {

constexpr int Items = 10000;
constexpr int Folders = 20;

// The lists scroll back and forth, so that there is always something to scroll.
bool isOnWayDown(int step)
{
    return step / (Items / 2) % 2 == 0;
}

// A list on the screen. Every change is painted at once.
class List : public CLibraryList {
public:
    explicit List(int sortColumn) : CLibraryList(nullptr, "Category/Name", {.sortColumn = sortColumn})
    {
        resize(476, 461);
        for (const int width : {90, 92, 79, 24})
            addHeader("Column", width, Qt::AlignCenter);
        for (int item = 0; item < Items; ++item) {
            const int number = item * 7919 % Items;
            names.append(QString("Warm Voice %1").arg(number));
            columns.append({QString("Sub %1").arg(number % 100), "Synth Pad", "Preset 1", QString::number(number)});
        }
        fill();
        allOpen();
        show();
        static_cast<void>(QTest::qWaitForWindowExposed(this)); // otherwise nothing is painted
    }

    void fill()
    {
        saveOpenFolders();
        for (int item = 0; item < Items; ++item)
            addItem(folders[item % Folders], names[item], columns[item]);
        restoreOpenFolders();
        setCurrentItem(Items / 2);
    }

private:
    const QStringList folders = [] {
        QStringList all;
        for (int folder = 0; folder < Folders; ++folder)
            all.append(QString("Folder %1").arg(folder));
        return all;
    }();
    QStringList names;
    QList<QStringList> columns;
};

void fillALibrary(benchmark::State& state)
{
    List list(static_cast<int>(state.range(0)));
    for (auto _ : state) {
        list.fill();
        list.repaint();
    }
}

BENCHMARK(fillALibrary)->ArgName("sorted by")->Arg(-1)->Arg(1)->Unit(benchmark::kMillisecond);

void searchALibrary(benchmark::State& state)
{
    List list(-1);
    const QStringList typed{"v", "vo", "voice 99", "nothing", ""};
    int key = 0;
    for (auto _ : state) {
        list.search(typed[key++ % typed.size()]);
        list.repaint();
    }
}

BENCHMARK(searchALibrary)->Unit(benchmark::kMillisecond);

void goThroughALibrary(benchmark::State& state)
{
    List list(-1);
    int step = 0;
    for (auto _ : state) {
        QTest::keyClick(&list, isOnWayDown(step++) ? Qt::Key_Down : Qt::Key_Up);
        list.repaint();
    }
}

BENCHMARK(goThroughALibrary)->Unit(benchmark::kMillisecond);

void scrollALibrary(benchmark::State& state)
{
    List list(-1);
    int step = 0;
    for (auto _ : state) {
        QWheelEvent wheel({60, 60}, {60, 60}, {}, {0, isOnWayDown(step++) ? -120 : 120}, {}, {}, Qt::NoScrollPhase,
                          false);
        QApplication::sendEvent(&list, &wheel);
        list.repaint();
    }
}

BENCHMARK(scrollALibrary)->Unit(benchmark::kMillisecond);

} // namespace
