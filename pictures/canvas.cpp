#include "canvas.h"

#include "complaints.h"

#include <QFontMetricsF>
#include <cmath>

namespace {

struct Face {
    const char* family;
    const char* style;
    double size; // pixels of the em at 100 %
    double tracking;
};

Face face(Type type)
{
    switch (type) {
    case Type::PageTitle:
        return {"Roboto", "Medium", 12.5, 0};
    case Type::Section:
        return {"Roboto", "Bold", 9.5, 0.1};
    case Type::Group:
        return {"Roboto Condensed", "Bold", 9, 0.1};
    case Type::Caption:
        return {"Roboto Condensed", "Regular", 9, 0.05};
    case Type::Value:
        return {"Roboto Condensed", "Medium", 9.5, 0.1};
    case Type::Word:
        return {"Roboto Condensed", "Medium", 9, 0.15};
    case Type::Name:
        return {"Roboto Condensed", "Regular", 9, 0.15};
    case Type::Entry:
        return {"Roboto Condensed", "Regular", 9.5, 0.1};
    case Type::Item:
        return {"Roboto Condensed", "Medium", 9.5, 0.1};
    case Type::Key:
        return {"Roboto Condensed", "Medium", 8, 0.05};
    case Type::Small:
        return {"Roboto Condensed", "Bold", 7, 0.1};
    }
    return {};
}

// Words have descenders, so they stand a little higher than figures.
double lift(Type type)
{
    return type == Type::Word || type == Type::Name ? 0.5 : 0;
}

} // namespace

QPainterPath circle(const QPointF& centre, double radius)
{
    QPainterPath path;
    path.addEllipse(centre, radius, radius);
    return path;
}

QPainterPath rounded(const QRectF& r, double radius)
{
    QPainterPath path;
    path.addRoundedRect(r, radius, radius);
    return path;
}

Canvas::Canvas(QPainter& painter, double scale) : p(painter), m_scale(scale)
{
    p.setRenderHint(QPainter::Antialiasing);
    p.setPen(Qt::NoPen);
}

double Canvas::snap(double v) const
{
    return std::round(v * m_scale) / m_scale;
}

QRectF Canvas::snap(const QRectF& r) const
{
    return QRectF(QPointF(snap(r.left()), snap(r.top())), QPointF(snap(r.right()), snap(r.bottom())));
}

double Canvas::hair() const
{
    return std::max(1.0, std::round(m_scale / 2)) / m_scale;
}

void Canvas::rule(double left, double right, double y)
{
    y = snap(y);
    p.fillRect(QRectF(left, y, right - left, hair()), colour::faded(colour::engraved, 0.75));
    p.fillRect(QRectF(left, y + hair(), right - left, hair()), colour::faded(colour::light, 0.8));
}

void Canvas::upright(double x, double top, double bottom)
{
    x = snap(x);
    p.fillRect(QRectF(x, top, hair(), bottom - top), colour::faded(colour::engraved, 0.75));
    p.fillRect(QRectF(x + hair(), top, hair(), bottom - top), colour::faded(colour::light, 0.8));
}

void Canvas::window(const QRectF& r, double radius)
{
    window(rounded(snap(r), radius));
}

void Canvas::window(const QPainterPath& shape)
{
    const QRectF r = shape.boundingRect();
    p.fillPath(shape.translated(0, hair()), colour::faded(colour::light, 0.85));
    QLinearGradient g(r.left(), r.top(), r.left(), r.top() + 3);
    g.setColorAt(0, colour::windowTop);
    g.setColorAt(1, colour::window);
    p.fillPath(shape, g);
}

void Canvas::windowFrame(const QRectF& r)
{
    const QPainterPath inside = rounded(r.adjusted(0, 0, 0, -hair()), 2);
    QPainterPath corners;
    corners.addRect(r);
    p.fillPath(corners - inside, colour::panel);
    p.fillPath(inside.translated(0, hair()) - inside, colour::faded(colour::light, 0.85));
}

void Canvas::seat(const QPainterPath& shape)
{
    p.strokePath(shape.translated(0, hair()), QPen(colour::faded(colour::light, 0.8), hair()));
    p.strokePath(shape, QPen(colour::faded(colour::engraved, 0.6), hair()));
}

void Canvas::seat(const QRectF& r, double radius)
{
    const double h = hair() / 2;
    seat(rounded(snap(r).adjusted(h, h, -h, -h), radius));
}

void Canvas::socket(const QPainterPath& shape)
{
    p.fillPath(shape.translated(0, hair()), colour::faded(colour::light, 0.85));
    p.fillPath(shape, colour::engraved);
    const QRectF r = shape.boundingRect();
    p.save();
    p.translate(r.center() + QPointF(0, hair() / 2));
    p.scale(1 - 2 * hair() / r.width(), 1 - 2 * hair() / r.height());
    p.translate(-r.center());
    p.fillPath(shape, colour::panelShade);
    p.restore();
}

void Canvas::key(const QRectF& r, double radius, bool pressed)
{
    const double h = hair() / 2; // the outline fills whole device pixels
    const QPainterPath shape = rounded(snap(r).adjusted(h, h, -h, -h), radius);
    if (!pressed)
        p.fillPath(shape.translated(0, 2 * hair()), colour::faded(colour::ink, 0.16));
    p.fillPath(shape.translated(0, hair()), colour::faded(colour::ink, 0.35));
    QLinearGradient g(r.topLeft(), r.bottomLeft());
    g.setColorAt(0, pressed ? colour::keyBottom.darker(108) : colour::keyTop);
    g.setColorAt(1, colour::keyBottom);
    p.fillPath(shape, g);
    p.strokePath(shape, QPen(colour::faded(colour::ink, 0.38), hair()));
}

void Canvas::darkKey(const QRectF& r, double radius)
{
    const QPainterPath shape = rounded(snap(r), radius);
    p.fillPath(shape.translated(0, hair()), colour::faded(colour::light, 0.85));
    QLinearGradient g(r.topLeft(), r.bottomLeft());
    g.setColorAt(0, QColor(44, 42, 39));
    g.setColorAt(1, QColor(62, 59, 55));
    p.fillPath(shape, g);
}

void Canvas::line(const QPainterPath& path, const QColor& color, double width, Qt::PenCapStyle cap)
{
    p.strokePath(path, QPen(color, width, Qt::SolidLine, cap, Qt::MiterJoin));
}

void Canvas::triangle(const QPointF& centre, double halfWidth, double height, double degrees, const QColor& color)
{
    QPainterPath path;
    path.moveTo(-halfWidth, height / 2);
    path.lineTo(halfWidth, height / 2);
    path.lineTo(0, -height / 2);
    path.closeSubpath();
    p.save();
    p.translate(centre);
    p.rotate(degrees);
    p.fillPath(path, color);
    p.restore();
}

QFont Canvas::font(Type type) const
{
    const Face f = face(type);
    QFont font(f.family);
    font.setStyleName(f.style);
    font.setPointSizeF(f.size * 0.75);
    font.setLetterSpacing(QFont::AbsoluteSpacing, f.tracking);
    font.setHintingPreference(QFont::PreferNoHinting);
    return font;
}

double Canvas::textWidth(Type type, const QString& text) const
{
    return QFontMetricsF(font(type), p.device()).horizontalAdvance(text) - face(type).tracking;
}

double Canvas::text(Type type, const QRectF& box, const QString& text, const QColor& color, Qt::Alignment alignment)
{
    const QFont f = font(type);
    const double width = textWidth(type, text);
    if (width > box.width() + 0.5)
        complain(text, QString("is %1 px too wide").arg(width - box.width(), 0, 'f', 1));
    double x = box.left();
    if (alignment & Qt::AlignHCenter)
        x += (box.width() - width) / 2;
    else if (alignment & Qt::AlignRight)
        x = box.right() - width;
    const double capitals = QFontMetricsF(f, p.device()).capHeight();
    p.setFont(f);
    p.setPen(color);
    p.drawText(QPointF(x, snap(box.center().y() + capitals / 2 - lift(type))), text);
    p.setPen(Qt::NoPen);
    return width;
}
