#include "utilities/help.h"

#include <utility>

#include <QDesktopServices>
#include <QFileInfo>
#include <QMessageBox>
#include <QUrl>

#include "com/module_path.h"

QString NS_Utilities::moduleLocation(const void* addressInside)
{
    return modulePath(addressInside);
}

bool NS_Utilities::LaunchHelpSystem(const QString& path, QWidget*)
{
    // openUrl() reports success even for a missing document.
    return QFileInfo(path).isFile() && QDesktopServices::openUrl(QUrl::fromLocalFile(path));
}

void NS_Utilities::ShowHelpDocumentation(const QString& title, QWidget* parent, const QString& fileName,
                                         const void* addressInside)
{
    const QString path = QFileInfo(moduleLocation(addressInside)).absolutePath() + '/' + fileName;
    if (LaunchHelpSystem(path, nullptr))
        return;
    const QString text = QFileInfo::exists(path) ? QStringLiteral("\"%1\" could not be opened.\r\n"
                                                                  "Please install a viewer for PDF documents.")
                                                 : QStringLiteral("Failed to load \"%1\" help document.\r\n"
                                                                  "Please try re-installing the package.");
    static bool isShown = false; // F1 calls this again during the message.
    if (std::exchange(isShown, true))
        return;
    QMessageBox::warning(parent, title, text.arg(path));
    isShown = false;
}
