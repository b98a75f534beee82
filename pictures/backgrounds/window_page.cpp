#include "backgrounds/window_page.h"

#include "controls/emblem.h"
#include "controls/libraries.h"

#include <QJsonArray>

namespace {

QRectF rectangle(const QJsonValue& numbers)
{
    return QRectF(numbers[0].toDouble(), numbers[1].toDouble(), numbers[2].toDouble(), numbers[3].toDouble());
}

} // namespace

const Widget* WindowPage::closeKey(const Form& form)
{
    for (const Widget& w : form.widgets())
        if (w.text.value("combinedImage").contains("cukv_nsw_close"))
            return &w;
    return nullptr;
}

void WindowPage::drawGround(Canvas& c)
{
    Page::drawGround(c);
    for (const QJsonValue& list : m_description.list("lists"))
        drawList(c, rectangle(list));
    if (const QJsonArray emblem = m_description.list("emblem"); !emblem.isEmpty())
        control::emblem(c, rectangle(emblem), "CORDA-UNIT KV");
}

// The title's line begins after the controls that stand beside the title.
void WindowPage::drawHead(Canvas& c)
{
    const QRectF key = closeKey(m_form)->rect;
    const double y = key.center().y() + m_description.table("shifts")["title"][1].toDouble();
    const QString title = m_description.text("title");
    const QRectF box(key.right() + 6, y - 6.5, 300, 13);
    const double width = c.text(Type::PageTitle, box, title, colour::ink);
    m_occupied.add(title, {QRectF(box.left(), box.top() + 1, width, 11)});
    double left = box.left() + width + 8;
    for (const Widget& w : m_form.widgets())
        if (isShown(w) && w.rect.left() > box.left() && w.rect.top() < y && w.rect.bottom() > y)
            left = std::max(left, w.rect.right() + 8);
    c.rule(left, m_description.column("all").second, y);
}

// Draws the ground of a list and of its scroll bar, which the program puts there. A short list needs no bar, but its
// track stays.
void WindowPage::drawList(Canvas& c, const QRectF& list)
{
    c.window(list);
    const QRectF bar(list.right() + 2, list.top() + 14, 13, list.height() - 28);
    c.window(control::scrollTrack(bar));
    m_occupied.add("the list", {list});
    m_occupied.add("the scroll bar", {bar});
}
