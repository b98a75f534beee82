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
    // A rectangle property in the form's coordinates; the whole widget when it is not set.
    QRectF part(const QString& property) const;
};

// The widgets of a .ui file in their stacking order.
class Form {
public:
    explicit Form(const QString& file);

    const QList<Widget>& widgets() const { return m_widgets; }
    const Widget* find(const QString& name) const;
    // Whether the widget or one that contains it is among the names; copies go by the first one's name.
    bool isWithin(const Widget& widget, const QStringList& names) const;
    // Puts copies of another form below one another; the names from the second on end with "/2" and so on.
    void addCopies(const Form& other, const QPointF& first, double pitch, int count);
    QSizeF size() const { return m_widgets.first().rect.size(); }

private:
    QList<Widget> m_widgets;
};
