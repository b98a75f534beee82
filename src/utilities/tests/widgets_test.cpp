#include <QApplication>
#include <QDesktopServices>
#include <QDialog>
#include <QDir>
#include <QFontMetrics>
#include <QFrame>
#include <QLabel>
#include <QPointer>
#include <QTemporaryDir>
#include <QUrl>

#include "com/system_objects.h"
#include "dialog_script.h"
#include "utilities/dialogs.h"
#include "utilities/directories.h"
#include "utilities/fonts.h"
#include "utilities/grid_layout.h"
#include "utilities/help.h"
#include "utilities/painter.h"
#include "utilities/text.h"
#include "utilities/windows.h"

using namespace NS_Utilities;

namespace {

// Takes the place of the system's document viewer.
class Viewer : public QObject {
    Q_OBJECT

public:
    Viewer() { QDesktopServices::setUrlHandler("file", this, "open"); }
    ~Viewer() override { QDesktopServices::unsetUrlHandler("file"); }

    QString opened;

public slots:
    void open(const QUrl& url) { opened = url.toLocalFile(); }
};

} // namespace

TEST(Text, IsTrimmedWhereItMatters)
{
    QWidget widget;
    const QFont font = widget.font();
    const QString text = "abcdefghij";
    const QFontMetrics metrics(font, &widget);
    const auto trimmed = [&](const QString& widest, Qt::Alignment alignment) {
        return trimText(&widget, font, text, metrics.horizontalAdvance(widest), "..", alignment);
    };
    EXPECT_EQ(trimmed(text, Qt::AlignLeft), text);
    EXPECT_EQ(trimmed("..hij", Qt::AlignLeft | Qt::AlignVCenter), "..hij");
    EXPECT_EQ(trimmed("ab..ij", Qt::AlignHCenter), "ab..ij");
    EXPECT_EQ(trimmed("abc..", Qt::AlignRight), "abc..");
    EXPECT_EQ(trimmed("", Qt::AlignRight), "..");
}

TEST(Fonts, OnlyOwnFontsGetTheirSize)
{
    QWidget window;
    QLabel own("", &window), foreign("", &window), inherits("", &window);
    own.setFont(QFont("CORDA KV font 10", 30));
    foreign.setFont(QFont("Another font", 30));
    adjustFont(&window);
    EXPECT_EQ(own.font().pixelSize(), 10);
    EXPECT_EQ(foreign.font().pointSize(), 30);
    EXPECT_FALSE(inherits.testAttribute(Qt::WA_SetFont));
}

TEST(Windows, AreRefusedWhenThereAreTooMany)
{
    auto* window = new QWidget;
    systemObjects().windows = 5500;
    EXPECT_EQ(checkForSystemLimit(window, "Editor", false), window);

    systemObjects().windows = 5501;
    DialogScript script;
    script.press(
        "No more editor windows can be opened at this time.\r\nPlease try closing other windows, and try again.",
        QMessageBox::Ok);
    const QPointer<QWidget> guard = window;
    EXPECT_EQ(checkForSystemLimit(window, "Editor", false), nullptr);
    EXPECT_TRUE(guard.isNull());
    EXPECT_EQ(checkForSystemLimit(new QWidget, "Editor", true), nullptr);
    systemObjects() = {};
}

TEST(Windows, AreCoveredByAPictureOfThemselves)
{
    QWidget window;
    window.resize(40, 30);
    QLabel label("text", &window);
    window.show();
    EXPECT_EQ(numberOfWidgets(&label), 1);

    hideShowWidgets(true, &window, false);
    hideShowWidgets(true, &window, false);
    EXPECT_EQ(numberOfWidgets(&window), 3);
    EXPECT_FALSE(label.isVisible());
    auto* cover = window.findChild<QWidget*>("1976_disabled_widget_name_1965");
    ASSERT_TRUE(cover);
    EXPECT_EQ(cover->geometry(), window.rect());
    // The picture lies on the window pixel by pixel, on sharp screens too.
    EXPECT_EQ(cover->grab().toImage().convertToFormat(QImage::Format_RGB32),
              cover->palette().brush(QPalette::Window).textureImage().convertToFormat(QImage::Format_RGB32));

    hideShowWidgets(false, &window, false);
    EXPECT_TRUE(label.isVisible());
    EXPECT_FALSE(cover->isVisible());
    hideShowWidgets(false, &window, true);
    EXPECT_EQ(numberOfWidgets(&window), 2);
}

TEST(Dialogs, CloseFromTheEventLoop)
{
    TModalDialogObserver observer(nullptr);
    EXPECT_FALSE(observer.moreProcessingNeeded());
    QDialog dialog;
    QTimer::singleShot(0, [&] {
        EXPECT_TRUE(observer.moreProcessingNeeded());
        observer.cancelAllDialogs();
    });
    EXPECT_EQ(dialog.exec(), QDialog::Rejected);

    for (const auto& [result, cancelled] :
         {std::pair{LONG(1223), true}, {E_ABORT, true}, {S_OK, false}, {E_FAIL, false}})
        EXPECT_EQ(aborted(result), cancelled);
}

TEST(Help, OpensADocumentBesideALibrary)
{
    QTemporaryDir folder;
    const QString path = folder.filePath("a b#1.pdf");
    {
        Viewer viewer;
        EXPECT_FALSE(LaunchHelpSystem(path, nullptr));
        EXPECT_TRUE(QFile(path).open(QIODevice::WriteOnly));
        EXPECT_TRUE(LaunchHelpSystem(path, nullptr));
        EXPECT_EQ(viewer.opened, path);
    }

    EXPECT_EQ(moduleLocation(nullptr), QCoreApplication::applicationFilePath());
    EXPECT_EQ(QFileInfo(moduleLocation(reinterpret_cast<void*>(&trimText))).fileName(), "unit_kv_utilities.so");

    DialogScript script;
    const QString missing = QCoreApplication::applicationDirPath() + "/none.pdf";
    script.press(
        QStringLiteral("Failed to load \"%1\" help document.\r\nPlease try re-installing the package.").arg(missing),
        QMessageBox::Ok);
    ShowHelpDocumentation("Editor", nullptr, "none.pdf", nullptr);

    const QFileInfo present(QCoreApplication::applicationFilePath()); // but nothing that would show it
    script.meanwhile([&] { ShowHelpDocumentation("Editor", nullptr, present.fileName(), nullptr); }); // F1 once more
    script.press(QStringLiteral("\"%1\" could not be opened.\r\nPlease install a viewer for PDF documents.")
                     .arg(present.filePath()),
                 QMessageBox::Ok);
    ShowHelpDocumentation("Editor", nullptr, present.fileName(), nullptr);
}

TEST(Directories, ListFilesBelow)
{
    QTemporaryDir folder;
    QDir directory(folder.path());
    directory.mkpath("sub/deeper");
    for (const QString name : {"one.so", "sub/deeper/two.so"})
        EXPECT_TRUE(QFile(directory.filePath(name)).open(QIODevice::WriteOnly));
    QFile::link(folder.path(), directory.filePath("sub/loop"));

    QStringList files;
    enumDirectory(directory, files, false);
    EXPECT_EQ(files, QStringList(directory.filePath("one.so")));
    files.clear();
    enumDirectory(directory, files, true);
    EXPECT_EQ(files, QStringList({directory.filePath("one.so"), directory.filePath("sub/deeper/two.so")}));
}

TEST(GridLayout, PlacesItemsInLines)
{
    class Grid : public CGridLayout {
    public:
        using CGridLayout::CGridLayout;
        QWidget* createItem(QFrame* frame, const QPoint& position, int, int) override
        {
            positions.append(position);
            auto* item = new QWidget(frame);
            item->setGeometry(QRect(position, QSize(10, 10)));
            return item;
        }
        QList<QPoint> positions;
    };
    QWidget window;
    Grid rows(&window, {7, 8}, 0, 5, 2, 4, 4, true, {});
    EXPECT_EQ(rows.createGroup(nullptr)->geometry(), QRect(7, 8, 24, 38));
    EXPECT_EQ(rows.positions, QList<QPoint>({{0, 0}, {14, 0}, {0, 14}, {14, 14}, {0, 28}}));

    Grid columns(&window, {7, 8}, 0, 5, 2, 4, 4, false, {});
    EXPECT_EQ(columns.createGroup(nullptr)->geometry(), QRect(7, 8, 38, 24));
    EXPECT_EQ(columns.positions, QList<QPoint>({{0, 0}, {0, 14}, {14, 0}, {14, 14}, {28, 0}}));
}

TEST(Painter, ShowsItsPictureAtTheEnd)
{
    class Widget : public QWidget {
        void paintEvent(QPaintEvent*) override { JPainter(this).fillRect(2, 2, 4, 4, Qt::red); }
    } widget;
    widget.setPalette(QColor(Qt::blue));
    widget.resize(10, 10);
    const QImage shown = widget.grab().toImage();
    EXPECT_EQ(shown.pixelColor(shown.rect().center() / 2 + QPoint(1, 1)), QColor(Qt::red));
    EXPECT_EQ(shown.pixelColor(0, 0), QColor(Qt::blue));
}

#include "widgets_test.moc"
