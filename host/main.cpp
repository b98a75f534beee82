#include <cstdio>

#include <malloc.h>

#include <QApplication>
#include <QCommandLineParser>
#include <QFileInfo>
#include <QMessageBox>
#include <QPixmapCache>

#include "host/ending_signals.h"
#include "host/session.h"
#include "host/simulated_device.h"
#include "host/window_scale.h"
#include "host/x_desktop.h"

namespace {

constexpr char help[] = R"(Edits the voices, multis and settings of a CORDA-UNIT KV.

Usage: ./run [options] [FILE]

  FILE                open this document
  --scale FACTOR      magnify the windows 1, 1.5, 2, 2.5 or 3 times
                      (otherwise as far as the screen has room)
  --simulated-device  work with a device made of software
  --help              show this text
)";

int refuse(const QString& reason)
{
    std::fprintf(stderr, "%s\n", qUtf8Printable(reason));
    return EXIT_FAILURE;
}

// Shows the reason in a window, too, for users who started the program with an icon.
int refuseInBox(const QString& title, const QString& reason)
{
    QMessageBox(QMessageBox::Information, title, reason).exec();
    return refuse(reason);
}

// Sets an environment variable while Qt starts. Programs that the editor opens later don't get it.
class StartVariable {
public:
    StartVariable(const char* name, const QByteArray& value) : name(name), before(qgetenv(name))
    {
        qputenv(name, value);
    }
    ~StartVariable() { before.isNull() ? qunsetenv(name) : qputenv(name, before); }
    Q_DISABLE_COPY_MOVE(StartVariable)

private:
    const char* name;
    QByteArray before;
};

// The scale alone decides how large everything is: the desktop's own magnification and font size would
// come on top of it and break the drawings.
QApplication startQt(const QByteArray& platform, double scale, int& argc, char** argv)
{
    const StartVariable chosenPlatform("QT_QPA_PLATFORM", platform);
    const StartVariable factor("QT_SCALE_FACTOR", QByteArray::number(scale));
    const StartVariable noDesktopFactor("QT_ENABLE_HIGHDPI_SCALING", "0");
    const StartVariable noScreenFactors("QT_SCREEN_SCALE_FACTORS", "");
    const StartVariable fontDpi("QT_FONT_DPI", "96");
    return QApplication(argc, argv);
}

// Keeps freed memory for the next blocks while the program starts. Large ones come and go then, such as pictures, and
// new memory is slow.
void keepFreedMemory()
{
    mallopt(M_MMAP_THRESHOLD, 16 << 20);
    mallopt(M_TRIM_THRESHOLD, 64 << 20);
}

// Gives the free memory back to the system, and later whatever becomes free.
void giveFreedMemoryBack()
{
    mallopt(M_MMAP_THRESHOLD, 1 << 20);
    mallopt(M_TRIM_THRESHOLD, 1 << 20);
    malloc_trim(0);
}

} // namespace

int main(int argc, char** argv)
{
    QCommandLineParser options;
    // After a login, the desktop starts the program again with "-session ID", as Qt has asked it to. The ID isn't
    // needed: the project comes back anyway.
    options.addOptions({{"help", ""}, {"scale", "", "FACTOR"}, {"simulated-device", ""}, {"session", "", "ID"}});
    options.setSingleDashWordOptionMode(QCommandLineParser::ParseAsLongOptions);
    if (!options.parse(QStringList(argv, argv + argc)))
        return refuse(options.errorText() + " See --help.");
    if (options.isSet("help")) {
        std::fputs(help, stdout);
        return EXIT_SUCCESS;
    }
    const QStringList files = options.positionalArguments();
    if (files.size() > 1)
        return refuse("The editor opens one document at a time.");
    if (!files.isEmpty() && !QFileInfo(files[0]).isFile())
        return refuse("There is no file \"" + files[0] + "\".");
    std::optional<double> scale;
    if (options.isSet("scale")) {
        scale = scaleFromText(options.value("scale"));
        if (!scale)
            return refuse("--scale takes 1, 1.5, 2, 2.5 or 3, not \"" + options.value("scale") + "\".");
    }
    // If an X server answers, Qt must use it, too: the scale fits the screen of that server.
    QByteArray platform = qgetenv("QT_QPA_PLATFORM");
    if (platform.isEmpty() || platform == "xcb") {
        if (const auto desktop = askXServer()) {
            platform = "xcb";
            if (!scale)
                scale = largestFittingScale(desktop->workArea, desktop->dpi);
        } else if (qEnvironmentVariableIsEmpty("WAYLAND_DISPLAY")) {
            return refuse("There is no display: start the editor from a desktop.");
        }
    }

    keepFreedMemory();
    QApplication application = startQt(platform, scale.value_or(1), argc, argv);
    QPixmapCache::setCacheLimit(32 << 10);        // in KB: the largest pictures have 11 MB
    application.setQuitOnLastWindowClosed(false); // the editor's own windows open and close
    EditorWindow window;
    Session session(window);
    if (!session.lockProject()) {
        const QString advice = files.isEmpty() ? "" : " Choose Open in its File menu.";
        return refuseInBox(window.windowTitle(), "The editor is already open." + advice);
    }
    window.showAndPaint();
    if (options.isSet("simulated-device") && !plugInSimulatedDevice())
        return refuse("The simulated device is missing.");
    QString error;
    if (!session.start(files.value(0), error))
        return refuse(error);
    giveFreedMemoryBack();
    if (window.isHidden()) // the user has closed it meanwhile
        return EXIT_SUCCESS;
    const EndingSignals endingSignals([&window] { window.close(); });
    return application.exec();
}
