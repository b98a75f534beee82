#pragma once

#include <QColor>
#include <QHash>
#include <QList>
#include <QRectF>
#include <QString>

// One widget of a form, in the form's coordinates.
struct Widget {
    QString type;
    QString name;
    QString parent;
    QRectF rect;
    QHash<QString, QString> text; // strings, numbers, enumerations, picture names
    QHash<QString, QRectF> rects;
    QHash<QString, QColor> colors;

    QString address() const { return text.value("namedAddress"); }
    bool has(const QString& property) const { return text.contains(property) || colors.contains(property); }
    // Returns a rectangle property in the form's coordinates, or the whole widget if it isn't set.
    QRectF part(const QString& property) const;
};

// The widgets of a .ui file in their stacking order.
class Form {
public:
    explicit Form(const QString& file);

    const QList<Widget>& widgets() const { return m_widgets; }
    const Widget* find(const QString& name) const;
    // Whether the widget or one that contains it is among the names. Copies count under the name of the first one.
    bool isWithin(const Widget& widget, const QStringList& names) const;
    // Adds copies of another form, one below the other. From the second copy on, the names end with "/2", "/3" and so
    // on.
    void addCopies(const Form& other, const QPointF& first, double pitch, int count);
    QSizeF size() const { return m_widgets.first().rect.size(); }

private:
    QList<Widget> m_widgets;
};
