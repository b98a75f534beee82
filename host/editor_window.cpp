#include "host/editor_window.h"

#include <QCloseEvent>
#include <QCoreApplication>
#include <QDeadlineTimer>
#include <QPainter>
#include <QWindow>

#include "host/window_scale.h"
#include "utilities/picture.h"

namespace {

constexpr char programName[] = "CORDA-UNIT KV Editor";

} // namespace

EditorWindow::EditorWindow()
{
    setWindowTitle(programName);
    setFixedSize(editorSize);
    setAttribute(Qt::WA_OpaquePaintEvent);
}

void EditorWindow::nameDocument(const QString& name, bool isUnsaved)
{
    setWindowTitle(name + "[*] - " + programName);
    setWindowModified(isUnsaved);
}

void EditorWindow::showAndPaint()
{
    show();
    const QDeadlineTimer patience(200); // a window that opens as an icon isn't exposed
    while (!windowHandle()->isExposed() && !patience.hasExpired())
        QCoreApplication::processEvents(QEventLoop::AllEvents, 10);
    QCoreApplication::processEvents();
}

// Draws the start-up picture where the editor will show it, too: below the menu bar.
void EditorWindow::paintEvent(QPaintEvent*)
{
    QPainter painter(this);
    const QPixmap menuBar = picture(QStringLiteral(":/img/common/cukv_bak_menu_bar.png"));
    painter.drawPixmap(0, 0, menuBar);
    painter.drawPixmap(0, menuBar.deviceIndependentSize().toSize().height(), picture(startPicture));
}

void EditorWindow::resizeEvent(QResizeEvent* event)
{
    if (resized)
        resized(event->size());
}

void EditorWindow::closeEvent(QCloseEvent* event)
{
    event->setAccepted(!mayClose || mayClose());
    if (event->isAccepted())
        QCoreApplication::quit();
}
