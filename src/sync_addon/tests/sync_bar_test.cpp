#include <gtest/gtest.h>

#include "sync_addon/SyncBar.h"
#include "widgets/value_fields/CLabelDisplay.h"

namespace {

QString textOf(const SyncBar& bar)
{
    return bar.findChild<CLabelDisplay*>("lblText")->text();
}

} // namespace

TEST(SyncBar, TellsWhatIsTransferredAndHowFarItIs)
{
    SyncBar bar(SyncBar::Synchronization, nullptr);
    const QImage resting = bar.grab().toImage();
    EXPECT_EQ(textOf(bar), "");

    bar.setDetail("Global");
    bar.setPercent(50);
    EXPECT_EQ(textOf(bar), "Synchronizing Global");
    const QImage half = bar.grab().toImage();
    const QColor fill(0, 100, 0);
    EXPECT_EQ(half.pixelColor(half.width() / 4, half.height() / 2), fill);
    EXPECT_NE(half.pixelColor(half.width() * 3 / 4, half.height() / 2), fill);

    bar.setPercent(100);
    EXPECT_EQ(textOf(bar), "");
    const QImage complete = bar.grab().toImage();
    EXPECT_NE(complete, half);

    bar.setError(Bulk::FirmwareVersionError);
    const QImage alert = bar.grab().toImage();
    EXPECT_NE(alert, resting);
    bar.setPercent(30);
    EXPECT_EQ(bar.grab().toImage(), alert);

    bar.setError(Bulk::NoError);
    EXPECT_EQ(bar.grab().toImage(), resting);
}

TEST(SyncBar, SaysWhatWentWrong)
{
    SyncBar bar(SyncBar::Synchronization, nullptr);
    for (int error = Bulk::TimeOut; error <= Bulk::IncorrectHardware; ++error) {
        bar.setError(Bulk::Error(error));
        QImage nothing = bar.grab().toImage();
        const QImage shown = nothing;
        nothing.fill(Qt::black);
        EXPECT_NE(shown, nothing) << error;
    }
}

TEST(SyncBar, SaysWhetherBanksAreSentOrReceived)
{
    SyncBar bar(SyncBar::Banks, nullptr);
    bar.setPercent(1);
    EXPECT_EQ(textOf(bar), "Sending");
    bar.setSending(false);
    EXPECT_EQ(textOf(bar), "Receiving");
}
