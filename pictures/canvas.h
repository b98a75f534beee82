#pragma once

#include "widgets/looks/palette.h"

#include <QFont>
#include <QPainter>
#include <QPainterPath>
#include <QRectF>
#include <QString>

// The roles of text.
enum class Type { PageTitle, Section, Group, Caption, Value, Word, Name, Entry, Item, Key, Small };

// A painter with the few materials that every picture is made of.
class Canvas {
public:
    Canvas(QPainter& painter, double scale);

    QPainter& p;

    double scale() const { return m_scale; }
    // Returns the nearest device pixel, in picture coordinates.
    double snap(double v) const;
    QRectF snap(const QRectF& r) const;
    // Width of an engraved line: half a pixel, but at least one device pixel.
    double hair() const;

    void rule(double left, double right, double y);
    void upright(double x, double top, double bottom);
    // Draws a dark field, in which the program shows something that changes.
    void window(const QRectF& r, double radius = 2);
    void window(const QPainterPath& shape);
    // Draws the edge of a window that the program fills, so that it is as round as the other windows.
    void windowFrame(const QRectF& r);
    // Draws the engraved outline that stays when a control is not shown.
    void seat(const QPainterPath& shape);
    void seat(const QRectF& r, double radius = 2);
    // Draws a lamp's empty hole.
    void socket(const QPainterPath& shape);
    void key(const QRectF& r, double radius, bool pressed = false);
    // Draws a key that is held down and has light text.
    void darkKey(const QRectF& r, double radius);

    void line(const QPainterPath& path, const QColor& color, double width, Qt::PenCapStyle cap = Qt::FlatCap);
    void triangle(const QPointF& centre, double halfWidth, double height, double degrees, const QColor& color);

    // Draws one line, centred on its capitals; returns its width.
    double text(Type type, const QRectF& box, const QString& text, const QColor& color,
                Qt::Alignment alignment = Qt::AlignLeft);
    double textWidth(Type type, const QString& text) const;

private:
    QFont font(Type type) const;

    double m_scale;
};

QPainterPath circle(const QPointF& centre, double radius);
QPainterPath rounded(const QRectF& r, double radius);
