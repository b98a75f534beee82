#include "mainEditor_addon/navigation/ComingPage.h"

#include <QPainter>

namespace {

constexpr QColor panel(238, 234, 225);
constexpr QColor titleColor(27, 27, 27);
constexpr QColor quietColor(122, 114, 100);

} // namespace

ComingPage::ComingPage(MainEditorIEditorExtensions* window, const QString& title)
    : CElementEditor(window), m_title(title)
{
    keepWhenReplaced = false;
    resize(515, 540);
}

void ComingPage::repaintScreenPrimitive(QPainter& painter)
{
    painter.fillRect(rect(), panel);
    QFont font("CORDA KV font 10");
    font.setPixelSize(10);
    font.setBold(true);
    painter.setFont(font);
    painter.setPen(titleColor);
    painter.drawText(QPoint(20, 28), m_title);
    font.setBold(false);
    painter.setFont(font);
    painter.setPen(quietColor);
    painter.drawText(rect(), Qt::AlignCenter, tr("This page is not there yet."));
}
