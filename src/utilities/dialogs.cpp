#include "utilities/dialogs.h"

#include <QAbstractButton>
#include <QApplication>
#include <QPointer>
#include <QTimer>
#include <QWidget>

#include "utilities/threads.h"

using namespace NS_Utilities;

bool NS_Utilities::cancelPopupWidgets()
{
    if (mainThreadRunning())
        if (QWidget* popup = QApplication::activePopupWidget())
            popup->close();
    return !QApplication::activePopupWidget();
}

bool NS_Utilities::aborted(LONG result)
{
    constexpr LONG cancelledOperation = 1223;
    return result == cancelledOperation || result == E_ABORT;
}

QMessageBox::StandardButton NS_Utilities::ask(QWidget* parent, const QString& title, const QString& text,
                                              QMessageBox::StandardButtons answers,
                                              QMessageBox::StandardButton safeAnswer,
                                              const QMap<QMessageBox::StandardButton, QString>& buttonTexts)
{
    const QPointer<QMessageBox> box(new QMessageBox(QMessageBox::Question, title, text, answers, parent));
    box->setTextFormat(Qt::PlainText); // A name in the text may look like markup.
    box->setDefaultButton(safeAnswer);
    for (QAbstractButton* button : box->buttons())
        button->setText(buttonTexts.value(box->standardButton(button), button->text()).remove('&'));
    QApplication::setOverrideCursor(Qt::ArrowCursor); // The caller may have set a busy cursor.
    const int answer = box->exec();
    QApplication::restoreOverrideCursor();
    delete box;
    if (answer == QDialog::Rejected) // No button was chosen: the program has closed the question or its window.
        return answers.testFlag(QMessageBox::Cancel) ? QMessageBox::Cancel : safeAnswer;
    return static_cast<QMessageBox::StandardButton>(answer);
}

TModalDialogObserver::TModalDialogObserver(QObject* parent) : QObject(parent) {}

bool TModalDialogObserver::moreProcessingNeeded() const
{
    return qApp && QApplication::activeModalWidget();
}

void TModalDialogObserver::cancelAllDialogs()
{
    if (!mainThreadRunning())
        return;
    if (QWidget* dialog = QApplication::activeModalWidget())
        QTimer::singleShot(0, dialog, SLOT(reject()));
}
