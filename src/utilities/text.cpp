/*
 * Takes out one character at a time and puts the ellipsis in the gap until the result fits the
 * pixel width.
 */
#include "utilities/text.h"

#include <QFontMetrics>

QString NS_Utilities::trimText(QPaintDevice* device, const QFont& font, const QString& text, int maxWidth,
                               const QString& ellipsis, Qt::Alignment alignment)
{
    const QFontMetrics metrics(font, device);
    if (metrics.horizontalAdvance(text) <= maxWidth)
        return text;

    const Qt::Alignment horizontal = alignment & Qt::AlignHorizontal_Mask;
    QString rest = text;
    QString trimmed;
    do {
        // The gap is worked out anew from the shrinking rest: of five centred characters, index 2
        // goes, and the ellipsis stands between two pairs.
        const auto gap = horizontal == Qt::AlignLeft      ? 0
                         : horizontal == Qt::AlignHCenter ? rest.size() / 2
                                                          : rest.size() - 1;
        rest.remove(gap, 1);
        trimmed = rest.left(gap) + ellipsis + rest.mid(gap);
    } while (!rest.isEmpty() && metrics.horizontalAdvance(trimmed) > maxWidth);
    return trimmed;
}
