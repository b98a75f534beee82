#include "mixers/mixer_page.h"

#include "complaints.h"
#include "controls/buttons.h"
#include "controls/navigation.h"

#include <QFileInfo>
#include <QJsonArray>

QList<SelectPlate> selectPlates(const Form& form, const Description& description)
{
    QList<SelectPlate> plates;
    const QJsonObject labels = description.table("plates");
    for (const Widget& w : form.widgets()) {
        const QString name = w.name.section('/', 0, 0);
        if (!labels.contains(name))
            continue;
        const QString label = labels[name].toString();
        const double width = label.size() > 2 ? 64 : 32;
        plates << SelectPlate{QRectF(w.rect.left() + 1, w.rect.top() + 6, width, 20),
                              label == "1" ? w.name.section('/', 1) : label};
        if (plates.last().label.isEmpty())
            plates.last().label = label;
    }
    return plates;
}

void addMixerStrips(Form& form, const Description& description, const QString& formFile)
{
    const QJsonObject strips = description.table("strips");
    if (strips.isEmpty())
        return;
    const Form strip(QFileInfo(formFile).path() + '/' + strips["form"].toString() + ".ui");
    form.addCopies(strip, QPointF(strips["at"][0].toDouble(), strips["at"][1].toDouble()), strips["pitch"].toDouble(),
                   strips["count"].toInt());
}

void MixerPage::drawGround(Canvas& c)
{
    for (const SelectPlate& plate : selectPlates(m_form, m_description)) {
        c.rule(plate.rect.left(), size().width() - 4, plate.rect.top() - 3.5);
        control::selectPlate(c, plate.rect, false);
        m_occupied.add("the select button", {plate.rect.adjusted(1, 1, -2, -1.5)});
    }
    drawTabs(c);
}

/** The tab of the mixer that is shown, and the one that leads to the other. */
void MixerPage::drawTabs(Canvas& c)
{
    const QJsonArray names = m_description.list("mixers");
    const bool first = m_form.find("selectADnBUS");
    const QRectF click = first ? widget("selectADnBUS").rect : widget("selectPart").rect;
    const double split = first ? click.left() : click.right();
    const QRectF left(2, click.top() + 1, split - 4, click.height() - 2);
    control::tab(c, left, names[0].toString(), true, first);
    control::tab(c, left.translated(split - 1, 0).adjusted(0, 0, -3, 0), names[1].toString(), true, !first);
}

/** Headings stand in one line above a strip, whatever the heights of its controls. */
void MixerPage::drawScales(Canvas& c)
{
    const QJsonObject headings = m_description.table("headings");
    for (const Widget& w : m_form.widgets())
        if (headings.contains(w.name) && isShown(w))
            drawHeading(c, w, headings[w.name].toString());
}

void MixerPage::drawHeading(Canvas& c, const Widget& w, const QString& text)
{
    if (text.isEmpty())
        return;
    const Widget& strip = widget(w.parent);
    const QList<Shape> shapes = m_places.shapes(w);
    const QRectF r = shapes.isEmpty() ? w.rect : shapes.first().rect;
    const double width = c.textWidth(Type::Caption, text);
    const bool narrow = r.width() < 32;
    const double left = w.type == "CExpress" ? r.left() : narrow ? r.center().x() - width / 2 : r.left() + 3;
    const QRectF box(left, strip.rect.top() - 7, width, 8);
    const QString touched = m_occupied.neighbourOf(box);
    if (!touched.isEmpty())
        complain(w.name, "the heading \"" + text + "\" touches " + touched);
    c.text(Type::Caption, box, text, colour::ink);
    m_occupied.add('"' + text + '"', {box});
}
