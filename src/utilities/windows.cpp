/*
 * Enforces a limit on system windows, counts widgets, and swaps a widget's children for a still
 * picture of it. The picture is a child widget that is found again by its object name, so nothing
 * is remembered here between covering and uncovering.
 */
#include "utilities/windows.h"

#include <QApplication>
#include <QMessageBox>

#include "com/system_objects.h"
#include "utilities/images.h"
#include "utilities/threads.h"

namespace {

constexpr int mostWindows = 5500;
const QString coverName = QStringLiteral("1976_disabled_widget_name_1965");

void showOthers(QWidget* widget, bool visible)
{
    for (QWidget* child : widget->findChildren<QWidget*>(Qt::FindDirectChildrenOnly))
        if (child->objectName() != coverName)
            child->setVisible(visible);
}

void cover(QWidget* widget, QWidget* cover)
{
    if (!cover) {
        cover = new QWidget(widget);
        cover->setObjectName(coverName);
        cover->setAutoFillBackground(true);
        cover->hide();
    }
    // The children are already hidden behind a visible cover, so a new picture would lack them.
    if (cover->isVisible())
        return;

    // The picture must be taken while the children still show; they are hidden last.
    QPixmap picture;
    NS_Utilities::createDisabledImage(widget, &picture);
    QPalette palette = cover->palette();
    palette.setBrush(cover->backgroundRole(), picture);
    cover->setPalette(palette);
    cover->setGeometry(widget->rect());
    cover->show();
    showOthers(widget, false);
}

} // namespace

QWidget* NS_Utilities::checkForSystemLimit(QWidget* widget, const char* title, bool silent)
{
    // Off the main thread the widget passes unchecked. Exactly 5500 windows are still allowed.
    if (!mainThreadRunning() || systemObjects().windows <= mostWindows)
        return widget;
    // Callers must go on with the returned pointer, as the one they passed in is now gone.
    delete widget;
    if (!silent)
        QMessageBox::warning(nullptr, QString::fromUtf8(title),
                             QStringLiteral("No more editor windows can be opened at this time.\r\n"
                                            "Please try closing other windows, and try again."));
    return nullptr;
}

int NS_Utilities::numberOfWidgets(QWidget* widget)
{
    return widget ? widget->findChildren<QWidget*>().size() + 1 : QApplication::allWidgets().size();
}

void NS_Utilities::hideShowWidgets(bool disable, QWidget* widget, bool destroy)
{
    auto* found = widget->findChild<QWidget*>(coverName);
    if (destroy) {
        delete found;
        disable ? widget->deleteLater() : widget->show();
    } else if (disable) {
        cover(widget, found);
    } else {
        if (found)
            found->hide();
        showOthers(widget, true);
    }
}
