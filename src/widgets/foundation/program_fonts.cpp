#include <QCoreApplication>
#include <QDir>
#include <QFontDatabase>
#include <QGuiApplication>

// Forms ask for the program's own fonts by name, so they are there from the moment this library is loaded.
static void registerProgramFonts()
{
    if (!qobject_cast<QGuiApplication*>(QCoreApplication::instance()))
        return;
    Q_INIT_RESOURCE(unit_kv_widgets_fonts); // a running program may load this library, and come here first
    for (const QFileInfo& font : QDir(":/fonts").entryInfoList())
        QFontDatabase::addApplicationFont(font.filePath());
}

Q_COREAPP_STARTUP_FUNCTION(registerProgramFonts)
