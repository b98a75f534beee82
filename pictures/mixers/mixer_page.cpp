#include "mixers/mixer_page.h"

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

// Draws the tab of the mixer that is shown, and the tab that leads to the other mixer.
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
