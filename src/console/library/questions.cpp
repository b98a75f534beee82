#include "console/library/questions.h"

#include <algorithm>

#include <QApplication>
#include <QDir>
#include <QMessageBox>

#include "console/foundation/editor_name.h"
#include "utilities/dialogs.h"
#include "utilities/directories.h"

namespace {

QString tr(const char* text)
{
    return QCoreApplication::translate("ZebQObject", text);
}

QMessageBox::StandardButton ask(const QString& replaced, const QString& advice = {},
                                QMessageBox::StandardButtons answers = QMessageBox::Yes | QMessageBox::No)
{
    return NS_Utilities::ask(QApplication::activeWindow(), editorName,
                             tr("%1 Do you want that?").arg(replaced) + advice, answers, QMessageBox::No,
                             {{Questions::sendMine, tr("Send Mine")}});
}

} // namespace

bool Questions::mayReplaceVoices(const QStringList& ofEditor, const QStringList& ofDevice)
{
    const auto listed = [](const QStringList& names) {
        constexpr qsizetype shownSum = 12;
        const QString list = names.first(std::min(names.size(), shownSum)).join(", ");
        return names.size() > shownSum ? list + tr(" and %1 more").arg(names.size() - shownSum) : list;
    };
    QStringList replaced;
    if (!ofEditor.isEmpty())
        replaced += tr("This replaces your own: %1.").arg(listed(ofEditor));
    if (!ofDevice.isEmpty())
        replaced += tr("The device has its own voices. There, this replaces: %1.").arg(listed(ofDevice));
    return ask(replaced.join(' ')) == QMessageBox::Yes;
}

bool Questions::mayReplacePartVoice(int part)
{
    return ask(tr("This replaces the voice of part %1, which was edited and not stored.").arg(part + 1))
           == QMessageBox::Yes;
}

QMessageBox::StandardButton Questions::mayReplaceOwn(const QStringList& own, const QString& faultOfCopy,
                                                     const QString& sending)
{
    const QString folder = QDir(NS_Utilities::documentsFolder()) == QDir::home() ? tr("home") : tr("Documents");
    QString advice = faultOfCopy.isEmpty()
                         ? tr("\n\nA copy of yours stays in your %1 folder, under \"Before Start\".").arg(folder)
                         : tr("\n\nThe copy in \"Before Start\" could not be saved: %1.").arg(faultOfCopy);
    QMessageBox::StandardButtons answers = QMessageBox::Yes | QMessageBox::No;
    if (!sending.isEmpty()) {
        advice += "\n\n" + sending;
        answers |= sendMine;
    }
    return ask(tr("This replaces your own: %1.").arg(own.join(", ")), advice, answers);
}
