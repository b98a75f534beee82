#include "backgrounds/keyboard_panel.h"

#include <QJsonArray>

void KeyboardPanel::drawGround(Canvas& c)
{
    c.rule(0, size().width(), 0);
    drawDividers(c);
    drawBracket(c);
    drawKnobNames(c);
}

// Draws lines half way between two controls that belong to different groups.
void KeyboardPanel::drawDividers(Canvas& c)
{
    const double bottom = widget("keyboardInstrument").rect.top() - 5;
    for (const QJsonValue& v : m_description.list("dividers")) {
        const Widget &left = widget(v[0].toString()), &right = widget(v[1].toString());
        c.upright((left.rect.right() + right.rect.left()) / 2, 4, bottom);
    }
}

// Draws a title in a line below the controls that it names.
void KeyboardPanel::drawBracket(Canvas& c)
{
    const QJsonObject bracket = m_description.table("bracket");
    const QRectF r = widget(bracket["from"].toString()).rect | widget(bracket["to"].toString()).rect;
    const QString title = bracket["title"].toString();
    const QRectF box(r.left(), r.bottom() + 3, r.width(), 8);
    const double width = c.text(Type::Caption, box, title, colour::ink, Qt::AlignHCenter);
    const double x = r.center().x();
    c.rule(r.left(), x - width / 2 - 5, box.center().y());
    c.rule(x + width / 2 + 5, r.right(), box.center().y());
    m_occupied.add(title, {QRectF(x - width / 2, box.top(), width, 8)});
}

// The names change with the knobs' function, so they stand in one window with the values.
void KeyboardPanel::drawKnobNames(Canvas& c)
{
    const QString frame = m_description.text("knobs");
    QPainterPath window;
    QRectF names;
    for (const Widget& w : m_form.widgets()) {
        if (w.parent != frame)
            continue;
        if (w.type == "CExpress")
            names |= w.rect;
        else if (w.type == "CTextSlider")
            window = window.united(rounded(w.rect.adjusted(0, -6, 0, 0.5), 2));
    }
    window = window.united(rounded(names.adjusted(-4, -0.5, 3, 0.5), 2));
    c.window(window);
    c.p.fillPath(window, widget("labelCutoff").colors["backgroundColor"]);
    m_occupied.add("the knobs' names", {names.adjusted(-4, 0, 3, 0)});
}

void KeyboardPanel::drawPlace(Canvas& c, const Widget& w)
{
    const bool inComb = w.type == "CTextSlider" || w.type == "CExpress";
    if (inComb && w.parent == m_description.text("knobs"))
        return;
    if (w.type == "CExpress" && w.colors.contains("backgroundColor"))
        c.window(w.rect.adjusted(-1, -1, 1, 1));
    else if (w.name == "labelPart")
        c.window(w.rect);
    else
        Page::drawPlace(c, w);
}
