#include "backgrounds/page.h"

#include "backgrounds/grounds.h"
#include "complaints.h"
#include "controls/buttons.h"

#include <QJsonArray>
#include <QSet>

namespace {

constexpr double lampsLeft = 465, lampsRight = 507;

const struct {
    const char* table;
    Side side;
} captionTables[] = {{"captions", Side::Above}, {"left", Side::Left}, {"right", Side::Right}, {"below", Side::Below}};

} // namespace

Page::Page(const Form& form, const Description& description, const QList<Strip>& strips)
    : m_form(form), m_description(description), m_places(m_form, strips, description.column("all").first),
      m_size(form.size())
{
    if (const double width = m_description.number("width"); width > 0)
        m_size.setWidth(width);
    for (const QJsonValue& name : m_description.list("absent"))
        m_absent << widget(name.toString()).name;
}

const Widget& Page::widget(const QString& name) const
{
    const Widget* w = m_form.find(name);
    if (!w)
        qFatal("%s has no widget %s", qPrintable(m_form.widgets().first().name), qPrintable(name));
    return *w;
}

bool Page::isShown(const Widget& w) const
{
    return !m_form.isWithin(w, m_absent);
}

void Page::draw(Canvas& c)
{
    m_occupied = Occupied(size(), m_description.column("all").second);
    c.p.fillRect(QRectF(QPointF(0, 0), size()), colour::panel);
    drawGround(c);
    drawPlaces(c);
    drawOctave(c);
    drawScales(c);
    drawHeadings(c);
    drawCaptions(c);
    checkCaptions();
}

void Page::drawGround(Canvas& c)
{
    drawHead(c);
    drawSections(c);
}

// The title's line ends before the lamps that tell what was edited.
void Page::drawHead(Canvas& c)
{
    const QString title = m_description.text("title");
    if (title.isEmpty())
        return;
    const double left = m_description.column("all").first;
    const double width = c.text(Type::PageTitle, QRectF(left, 1, 400, 13), title, colour::ink);
    m_occupied.add(title, {QRectF(left, 2, width, 11)});
    c.rule(left + width + 8, lampsLeft - 8, 7);
    const QString letters = "VMGF";
    for (int i = 0; i < letters.size(); ++i)
        control::editLamp(c, QRectF(lampsLeft + 11 * i, 2, 9, 9), letters.mid(i, 1), false);
    m_occupied.add("the edit lamps", {QRectF(lampsLeft, 2, lampsRight - lampsLeft, 9)});
}

// A title stands a fixed distance above the highest caption of its section's row.
void Page::drawSections(Canvas& c)
{
    for (const QJsonValue& v : m_description.list("sections")) {
        const QJsonObject section = v.toObject();
        const QString title = section["title"].toString();
        const auto [left, right] = m_description.column(section["column"].toString());
        double top = size().height();
        for (const QJsonValue& name : section["below"].toArray()) {
            const Widget& w = widget(name.toString());
            const bool captioned = !m_description.table("captions")[w.name].toString().isEmpty();
            top = std::min(top, captioned ? captionBox(w, m_places.shapes(w), Side::Above, 0).top() : w.rect.top());
        }
        const bool group = section["group"].toBool();
        const QRectF box(left, top - section["gap"].toDouble(group ? 14 : 17), right - left, 10);
        const double width = c.text(group ? Type::Group : Type::Section, box, title, colour::ink);
        if (left + width + 6 < right)
            c.rule(left + width + 6, right, box.center().y());
        if (!title.isEmpty())
            m_occupied.add(title, {QRectF(left, box.top() + 1, width, 8)});
    }
}

void Page::drawPlaces(Canvas& c)
{
    QList<QRectF> drawn;
    for (const Widget& w : m_form.widgets()) {
        if (!isShown(w))
            continue;
        const QList<Shape> shapes = m_places.shapes(w);
        // Controls that are shown in turn in one place share one window.
        if (!shapes.isEmpty() && drawn.contains(shapes.first().rect))
            continue;
        drawPlace(c, w);
        for (const Shape& shape : shapes) {
            drawn << shape.rect;
            m_occupied.add(w.name, shape);
        }
    }
}

void Page::drawPlace(Canvas& c, const Widget& w)
{
    m_places.draw(c, w);
}

// Draws keys below a row of twelve controls, each key under its control.
void Page::drawOctave(Canvas& c)
{
    const QJsonArray ends = m_description.list("octave");
    if (ends.isEmpty())
        return;
    const QRectF first = widget(ends[0].toString()).rect;
    const QRectF last = widget(ends[1].toString()).rect;
    const double distance = (last.center().x() - first.center().x()) / 11;
    const QRectF keys(first.center().x() - distance / 2, first.bottom() + 6, distance * 12, 150);
    ground::octave(c, keys);
    m_occupied.add("the keys", {keys});
}

// Prints numbers above or below a row of equal controls, or beside each of them.
void Page::drawScales(Canvas& c)
{
    for (const QJsonValue& v : m_description.list("numbers")) {
        const QJsonObject row = v.toObject();
        const QString name = row["row"].toString();
        const Widget* single = m_form.find(name);
        if (single && !isShown(*single))
            continue;
        QList<Shape> shapes;
        for (int i = 1; i <= row["count"].toInt(); ++i)
            shapes << m_places.shapes(widget(name + QString::number(i)));
        if (shapes.isEmpty())
            shapes = m_places.shapes(widget(name));
        for (int i = 0; i < shapes.size(); ++i) {
            const QRectF r = shapes[i].rect;
            QRectF box(r.center().x() - 6, row["below"].toBool() ? r.bottom() + 2 : r.top() - 10, 12, 8);
            if (row["beside"].toBool())
                box.moveTo(r.right(), r.center().y() - 4);
            c.text(Type::Caption, box, QString::number(i + 1), colour::ink, Qt::AlignHCenter);
            m_occupied.add("a number", {box.adjusted(3, 0, -3, 0)});
        }
        const double width = c.textWidth(Type::Caption, row["title"].toString());
        const QRectF first = shapes.first().rect;
        c.text(Type::Caption, QRectF(first.left() - 4 - width, first.top() - 10, width, 8), row["title"].toString(),
               colour::ink);
    }
}

// Headings stand in one line above a strip, even if its controls have different heights.
void Page::drawHeadings(Canvas& c)
{
    const QJsonObject headings = m_description.table("headings");
    for (const Widget& w : m_form.widgets())
        if (headings.contains(w.name) && isShown(w))
            drawHeading(c, w, headings[w.name].toString());
}

void Page::drawHeading(Canvas& c, const Widget& w, const QString& text)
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

// All strips have the captions of the first one.
void Page::drawCaptions(Canvas& c)
{
    const TextWidth textWidth = [&c](const QString& text) { return c.textWidth(Type::Caption, text); };
    const QJsonObject shifts = m_description.table("shifts");
    for (const auto& [table, side] : captionTables) {
        const QJsonObject captions = m_description.table(table);
        for (const Widget& w : m_form.widgets()) {
            const QString text = captions[w.name.section('/', 0, 0)].toString();
            if (text.isEmpty() || !isShown(w))
                continue;
            const QJsonValue shift = shifts[w.name];
            const Caption caption{w.name, text.split('|'), side, {shift[0].toDouble(), shift[1].toDouble()}};
            if (const auto placed = placeCaption(caption, w, m_places.shapes(w), m_occupied, textWidth)) {
                c.text(Type::Caption, placed->box, placed->text, colour::ink);
                m_occupied.add('"' + placed->text + '"', {placed->box});
                m_captionPlaces[w.name] = placed->box;
            }
        }
    }
}

// Complains about controls without a caption. Controls of one parameter that stand side by side share a caption. An
// empty caption says that the control needs none. A name that ends with a star stands for all names with this
// beginning.
void Page::checkCaptions() const
{
    QSet<QString> named;
    QStringList beginnings;
    for (const char* table : {"captions", "left", "right", "below", "headings"}) {
        for (const QString& name : m_description.table(table).keys()) {
            if (name.endsWith('*'))
                beginnings << name.chopped(1);
            else
                named << name;
        }
    }
    // The strips of a mixer repeat the names of the master strip, so one caption counts for all controls of this name.
    QSet<QString> shared;
    for (const Widget& w : m_form.widgets())
        if (named.contains(w.name))
            shared << w.parent + w.address();
    for (const Widget& w : m_form.widgets()) {
        if (w.name.contains('/'))
            continue; // one of several equal strips; only the first one is checked
        const auto begins = [&w](const QString& beginning) { return w.name.startsWith(beginning); };
        if (w.address().isEmpty() || !isShown(w) || named.contains(w.name) || shared.contains(w.parent + w.address()))
            continue;
        if (std::none_of(beginnings.begin(), beginnings.end(), begins))
            complain(w.name, "has no caption");
    }
}
