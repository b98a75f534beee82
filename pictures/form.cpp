#include "form.h"

#include "looks.h"

#include <QFile>
#include <QXmlStreamReader>

namespace {

QHash<QString, double> numbers(QXmlStreamReader& xml)
{
    QHash<QString, double> result;
    while (xml.readNextStartElement()) {
        const QString key = xml.name().toString();
        result[key] = xml.readElementText().toDouble();
    }
    return result;
}

void readProperty(QXmlStreamReader& xml, Widget& widget)
{
    const QString name = xml.attributes().value("name").toString();
    while (xml.readNextStartElement()) {
        const auto kind = xml.name();
        if (kind == QLatin1String("rect")) {
            const auto n = numbers(xml);
            widget.rects[name] = QRectF(n["x"], n["y"], n["width"], n["height"]);
        } else if (kind == QLatin1String("point")) {
            const auto n = numbers(xml);
            widget.rects[name] = QRectF(n["x"], n["y"], 0, 0);
        } else if (kind == QLatin1String("color")) {
            const auto n = numbers(xml);
            widget.colors[name] = QColor(int(n["red"]), int(n["green"]), int(n["blue"]));
        } else if (kind == QLatin1String("font") || kind == QLatin1String("size")) {
            xml.skipCurrentElement();
        } else {
            const QString text = xml.readElementText();
            if (const QColor color = namedColour(text); color.isValid())
                widget.colors[name] = color;
            else
                widget.text[name] = text;
        }
    }
}

void readWidget(QXmlStreamReader& xml, const Widget* parent, QList<Widget>& out)
{
    Widget widget;
    widget.type = xml.attributes().value("class").toString();
    widget.name = xml.attributes().value("name").toString();
    widget.parent = parent ? parent->name : QString();
    const qsizetype place = out.size();
    out.append(widget);
    while (xml.readNextStartElement()) {
        if (xml.name() == QLatin1String("property")) {
            readProperty(xml, widget);
            widget.rect = widget.rects["geometry"];
            if (parent)
                widget.rect.translate(parent->rect.topLeft());
            out[place] = widget;
        } else if (xml.name() == QLatin1String("widget")) {
            readWidget(xml, &widget, out);
        } else {
            xml.skipCurrentElement();
        }
    }
}

// Returns the widget that each class of the form extends.
QHash<QString, QString> readExtendedWidgets(QXmlStreamReader& xml)
{
    QHash<QString, QString> widgets;
    while (xml.readNextStartElement()) {
        xml.readNextStartElement();
        const QString name = xml.readElementText();
        xml.readNextStartElement();
        widgets[name] = xml.readElementText();
        xml.skipCurrentElement();
    }
    return widgets;
}

} // namespace

QRectF Widget::part(const QString& property) const
{
    return rects.contains(property) ? rects[property].translated(rect.topLeft()) : rect;
}

Form::Form(const QString& file)
{
    QFile f(file);
    if (!f.open(QFile::ReadOnly))
        qFatal("cannot read %s", qPrintable(file));
    QXmlStreamReader xml(&f);
    xml.readNextStartElement();
    QHash<QString, QString> extended;
    while (xml.readNextStartElement()) {
        if (xml.name() == QLatin1String("widget"))
            readWidget(xml, nullptr, m_widgets);
        else if (xml.name() == QLatin1String("customwidgets"))
            extended = readExtendedWidgets(xml);
        else
            xml.skipCurrentElement();
    }
    if (xml.hasError() || m_widgets.isEmpty())
        qFatal("%s: %s", qPrintable(file), qPrintable(xml.errorString()));
    for (Widget& widget : m_widgets) {
        const QString look = widget.type;
        if (extended[look].startsWith('C')) // a look, not a widget that extends one of Qt's
            widget.type = extended[look];
        addLook(widget, look);
    }
}

const Widget* Form::find(const QString& name) const
{
    for (const Widget& widget : m_widgets)
        if (widget.name == name)
            return &widget;
    return nullptr;
}

bool Form::isWithin(const Widget& widget, const QStringList& names) const
{
    for (const Widget* w = &widget; w; w = find(w->parent))
        if (names.contains(w->name.section('/', 0, 0)))
            return true;
    return false;
}

void Form::addCopies(const Form& other, const QPointF& first, double pitch, int count)
{
    const QString root = m_widgets.first().name;
    for (int i = 0; i < count; ++i) {
        const QString suffix = i == 0 ? QString() : QString("/%1").arg(i + 1);
        for (Widget w : other.widgets()) {
            w.rect.translate(first + QPointF(0, i * pitch));
            w.name += suffix;
            w.parent = w.parent.isEmpty() ? root : w.parent + suffix;
            m_widgets.append(w);
        }
    }
}
