#include "backgrounds/tree_page.h"

#include "controls/navigation.h"

#include <QJsonArray>
#include <cmath>

void TreePage::drawGround(Canvas& c)
{
    c.upright(size().width() - 1, 0, size().height());
    Page::drawGround(c);
}

// Prints an entry that is the only choice, with the line that the tree draws for other entries.
void TreePage::drawScales(Canvas& c)
{
    const QJsonObject printed = m_description.table("printed");
    for (auto i = printed.begin(); i != printed.end(); ++i) {
        const Widget& w = widget(i.key());
        if (w.rect.width() < 30)
            control::tab(c, w.rect, i.value().toString(), true, true);
        else
            control::item(c, w.rect, i.value().toString(), true, true);
    }
    const QJsonArray ends = m_description.list("connector");
    if (ends.isEmpty())
        return;
    const QRectF from = widget(ends[0].toString()).rect, to = widget(ends[1].toString()).rect;
    QPainterPath line(QPointF(from.right(), std::floor(from.center().y()) + 0.5));
    line.lineTo(to.left(), std::floor(from.center().y()) + 0.5);
    c.line(line, colour::accent, 1);
}
