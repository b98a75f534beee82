#include <QCoreApplication>
#include <QDir>
#include <QFontDatabase>
#include <QGuiApplication>

// Runs as soon as this library and the application object are there, since forms ask for the program's fonts by name.
static void registerProgramFonts()
{
    if (!qobject_cast<QGuiApplication*>(QCoreApplication::instance()))
        return;
    // Needed where a running program loads this library: the resource may not be registered yet.
    Q_INIT_RESOURCE(unit_kv_widgets_fonts);
    for (const QFileInfo& font : QDir(":/fonts").entryInfoList())
        QFontDatabase::addApplicationFont(font.filePath());
}

Q_COREAPP_STARTUP_FUNCTION(registerProgramFonts)
