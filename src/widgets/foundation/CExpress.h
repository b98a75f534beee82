#pragma once

#include <QColor>
#include <QFont>
#include <QPixmap>
#include <QPointer>
#include <QWidget>

#include "com/api.h"
#include "utilities/picture.h"

// A text or picture on a widget without being a widget itself, so that a page can have many of them.
// It is drawn on top of its parent widget and below the parent's child widgets.
class KV_API CExpress : public QObject {
    Q_OBJECT
    Q_PROPERTY(QColor backgroundColor READ backgroundColor WRITE setBackgroundColor)
    Q_PROPERTY(QColor foregroundColor READ foregroundColor WRITE setForegroundColor)
    Q_PROPERTY(QPixmap backgroundPixmap READ backgroundPixmap WRITE setBackgroundPixmap)
    Q_PROPERTY(QString text READ text WRITE setText)
    Q_PROPERTY(Qt::Alignment alignment READ alignment WRITE setAlignment)
    Q_PROPERTY(bool trim READ trim WRITE setTrim)
    Q_PROPERTY(QString trimLabel READ trimLabel WRITE setTrimLabel)

public:
    explicit CExpress(QWidget* parent = nullptr);

    virtual QSize sizeHint() const { return {200, 50}; }
    virtual QSize minimumSizeHint() const { return {0, 0}; }
    virtual void setVisible(bool visible);
    virtual void draw(QPainter* painter); // The origin is the item's top left.
    bool eventFilter(QObject* watched, QEvent* event) override;

    QWidget* parentWidget() const { return m_parentWidget; }
    void setParent(QWidget* parent);

    QRect geometry() const { return m_geometry; }
    QRect rect() const { return {QPoint(0, 0), m_geometry.size()}; }
    QPoint pos() const { return m_geometry.topLeft(); }
    QSize size() const { return m_geometry.size(); }
    int x() const { return m_geometry.x(); }
    int y() const { return m_geometry.y(); }
    int width() const { return m_geometry.width(); }
    int height() const { return m_geometry.height(); }
    void setGeometry(const QRect& geometry);
    void setGeometry(int x, int y, int width, int height) { setGeometry(QRect(x, y, width, height)); }
    void move(const QPoint& position) { setGeometry(QRect(position, size())); }
    void move(int x, int y) { move(QPoint(x, y)); }
    void resize(const QSize& size) { setGeometry(QRect(pos(), size)); }
    void resize(int width, int height) { resize(QSize(width, height)); }

    bool isHidden() const { return !m_visible; }
    bool isVisible() const { return m_visible && m_parentWidget && m_parentWidget->isVisible(); }

    QFont font() const; // The parent's font until one is set.
    QColor backgroundColor() const { return m_backgroundColor; }
    QColor foregroundColor() const { return m_foregroundColor; }
    QPixmap backgroundPixmap() const { return m_background.pixmap(); }
    QString text() const { return m_text; }
    Qt::Alignment alignment() const { return m_alignment; }
    bool trim() const { return m_trim; }
    QString trimLabel() const { return m_trimLabel; }

    void setFont(const QFont& font);
    void setBackgroundColor(const QColor& color);
    void setForegroundColor(const QColor& color); // Without a colour, the text is not drawn.
    void setBackgroundPixmap(const QPixmap& pixmap);
    void setBackgroundPicture(const QString& name); // Loads the picture when the item is first shown.
    void setText(const QString& text);
    void setAlignment(Qt::Alignment alignment);
    void setTrim(bool trim); // True: a text that is too long is cut, and ends with the trim label.
    void setTrimLabel(const QString& label);

public slots:
    void update();
    void repaint();
    void show() { setVisible(true); }
    void hide() { setVisible(false); }
    void raise();
    void lower();

private:
    template <class Member, class Value> void change(Member& member, const Value& value);
    QList<CExpress*> siblings() const; // All items of the parent, this one too, from the lowest to the topmost.

    QPointer<QWidget> m_parentWidget;
    bool m_visible = true;
    QRect m_geometry{0, 0, -1, -1};
    QFont m_font;
    bool m_ownFont = false;
    QColor m_backgroundColor;
    QColor m_foregroundColor;
    LazyPicture m_background;
    QString m_text;
    Qt::Alignment m_alignment = Qt::AlignCenter;
    bool m_trim = false;
    QString m_trimLabel;
};
