/*
 * Stacks a box for each of the first 15 names, measured with the same font that draws them, and
 * paints them from top to bottom with falling opacity. All sizes are logical pixels; the pixel
 * ratio only enlarges the pixmap behind them.
 */
#include "widgets/library_list/drag_picture.h"

#include <algorithm>

#include <QPainter>

namespace {

constexpr int namesShown = 15;
constexpr int strongest = 192;

} // namespace

QPixmap dragPicture(const QStringList& names, qreal pixelRatio)
{
    QFont font("CORDA KV font 7 Reg");
    font.setPixelSize(7);
    font.setStyleStrategy(QFont::PreferQuality);
    const QFontMetrics metrics(font);
    QList<QRect> boxes;
    QSize whole(0, 0);
    for (const QString& name : names.first(std::min<qsizetype>(names.size(), namesShown))) {
        const QSize text = metrics.boundingRect(QRect(), Qt::TextSingleLine, name).size();
        boxes.append({{0, whole.height()}, text + QSize(4, 3)});
        // The next box begins one pixel below the end of this one (4 against 3), so a clear line
        // stays between two names.
        whole = {std::max(whole.width(), text.width() + 4), whole.height() + text.height() + 4};
    }

    QPixmap picture((QSizeF(whole) * pixelRatio).toSize());
    picture.setDevicePixelRatio(pixelRatio);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    painter.setFont(font);
    for (int line = 0; line < boxes.size(); ++line) {
        const int alpha = (namesShown - line) * strongest / namesShown;
        painter.fillRect(boxes[line], QColor(34, 113, 169, alpha));
        painter.setPen(QColor(255, 255, 255, alpha));
        painter.drawText(boxes[line].adjusted(2, 2, 0, 0), Qt::TextSingleLine, names[line]);
    }
    return picture;
}
