#include "backgrounds/background_pictures.h"
#include "complaints.h"
#include "sheets/contact_sheets.h"
#include "strips/strip_pictures.h"

#include <QFontDatabase>
#include <QGuiApplication>
#include <cstdio>

namespace {

int usage()
{
    std::fputs("pictures strips TABLE FOLDER DIRECTORY\n"
               "pictures backgrounds TABLE FORM DIRECTORY\n"
               "pictures captions TABLE FILE FORM...\n"
               "pictures sheets TABLE SAMPLES PICTURES DIRECTORY FORM...\n",
               stderr);
    return 2;
}

} // namespace

int main(int argc, char** argv)
{
    QGuiApplication app(argc, argv);
    for (const char* family : {"Roboto", "Roboto Condensed"})
        if (!QFontDatabase::hasFamily(family))
            complain(family, "the typeface is not installed (Debian: fonts-roboto-unhinted)");

    const QStringList arguments = app.arguments().mid(1);
    const QString command = arguments.value(0);
    if (command == "strips" && arguments.size() == 4)
        drawStrips(readStripTable(arguments[1]), arguments[2], arguments[3]);
    else if (command == "backgrounds" && arguments.size() == 4)
        drawBackgrounds(arguments[2], readStripTable(arguments[1]), arguments[3]);
    else if (command == "captions" && arguments.size() > 3)
        listCaptions(arguments.mid(3), readStripTable(arguments[1]), arguments[2]);
    else if (command == "sheets" && arguments.size() > 5)
        drawContactSheets(arguments.mid(5), readStripTable(arguments[1]), arguments[2], arguments[3], arguments[4]);
    else
        return usage();
    return takeComplaints().isEmpty() ? 0 : 1;
}
