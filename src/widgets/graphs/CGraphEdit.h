#pragma once

#include <algorithm>

#include <QList>
#include <QWidget>

#include "widgets/foundation/bound_widget.h"
#include "widgets/foundation/cursor_strip.h"

// A curve with handles to drag. Each handle stands for one or two parameters. All named addresses are joined by ";". A
// derived class says which handles it has and where they lie, and draws the lines.
class KV_API CGraphEdit : public BoundWidget<QWidget> {
    Q_OBJECT
    KV_BOUND_WIDGET
    Q_PROPERTY(bool isAntialiasing READ isAntialiasing WRITE setIsAntialiasing)
    Q_PROPERTY(bool isShowHideHandle READ isShowHideHandle WRITE setIsShowHideHandle)
    Q_PROPERTY(QColor handleColor READ handleColor WRITE setHandleColor)
    Q_PROPERTY(QColor lineColor READ lineColor WRITE setLineColor)
    Q_PROPERTY(QColor textColor READ textColor WRITE setTextColor)
    Q_PROPERTY(QPixmap backgroundPixmap READ backgroundPixmap WRITE setBackgroundPixmap)
    Q_PROPERTY(QPixmap lrCursorPixmap READ lrCursorPixmap WRITE setLrCursorPixmap)
    Q_PROPERTY(QPixmap upDownCursorPixmap READ upDownCursorPixmap WRITE setUpDownCursorPixmap)
    Q_PROPERTY(QPixmap crossCursorPixmap READ crossCursorPixmap WRITE setCrossCursorPixmap)
    Q_PROPERTY(int lrCursorPixmapCount READ lrCursorPixmapCount WRITE setLrCursorPixmapCount)
    Q_PROPERTY(int upDownCursorPixmapCount READ upDownCursorPixmapCount WRITE setUpDownCursorPixmapCount)
    Q_PROPERTY(int crossCursorPixmapCount READ crossCursorPixmapCount WRITE setCrossCursorPixmapCount)
    Q_PROPERTY(bool showHideHandle READ showHideHandle WRITE setShowHideHandle)
    Q_PROPERTY(QRect graphRect READ graphRect WRITE setGraphRect)

public:
    explicit CGraphEdit(QWidget* parent = nullptr, const char* name = nullptr);

    void setNamedAddress(const QString& namedAddresses) override;
    void connectMemAPI() override { getValues(); }
    // Unlike other widgets, a graph isn't shown or hidden by its binding.
    void applyConnection(int) override { connectMemAPI(); }
    QList<IMemAPI::TSingleAddress*> getAddressList() override; // The parameters of the handle under the pointer.
    void repaintScreenPrimitive(QPainter& painter) override;

    void setSpotlight(int point); // Lights up a handle. -1: none.
    bool isEditable() const;
    int getSpotLightPoint() const { return m_spotlight; }
    int GetCurrentDragPoint() const { return m_dragIndex; } // -1: none
    bool IsDragging() const { return m_dragIndex >= 0; }
    QString GetCoordString() const { return m_coordString; }
    void SetCoordString(const QString& text) // Replaces the text beside a handle; empty: shows the values.
    {
        m_coordString = text;
        redraw();
    }
    QStringList getNamedAddressList() const
    {
        QStringList addresses;
        for (CSimpleNotifier* notifier : m_notifiers)
            addresses.append(notifier->namedAddress());
        return addresses;
    }
    QList<CSimpleNotifier*> getSimpleNotifireList() const { return m_notifiers; }

    bool isAntialiasing() const { return m_isAntialiasing; }
    bool isShowHideHandle() const { return m_isShowHideHandle; }
    QColor handleColor() const { return m_handleColor; }
    QColor lineColor() const { return m_lineColor; }
    QColor textColor() const { return m_textColor; }
    QPixmap backgroundPixmap() const { return m_backgroundPixmap; }
    QPixmap lrCursorPixmap() const { return m_lrCursor.strip; }
    QPixmap upDownCursorPixmap() const { return m_upDownCursor.strip; }
    QPixmap crossCursorPixmap() const { return m_crossCursor.strip; }
    int lrCursorPixmapCount() const { return m_lrCursor.count; }
    int upDownCursorPixmapCount() const { return m_upDownCursor.count; }
    int crossCursorPixmapCount() const { return m_crossCursor.count; }
    bool showHideHandle() const { return m_showHideHandle; }
    QRect graphRect() const { return m_graphRect; }

    void setIsAntialiasing(bool antialiasing);
    void setIsShowHideHandle(bool canHide); // Sets whether handles can be hidden. Call it before setLineColor().
    void setHandleColor(const QColor& color);
    void setLineColor(const QColor& color); // Is drawn translucent if the handles can be hidden.
    void setTextColor(const QColor& color);
    void setBackgroundPixmap(const QPixmap& pixmap);
    void setLrCursorPixmap(const QPixmap& strip) { m_lrCursor.strip = strip; } // Rows: free, at maximum, at minimum.
    void setUpDownCursorPixmap(const QPixmap& strip) { m_upDownCursor.strip = strip; }
    // For the rows, see getCrossCursorPixmapIndex().
    void setCrossCursorPixmap(const QPixmap& strip) { m_crossCursor.strip = strip; }
    void setLrCursorPixmapCount(int count) { m_lrCursor.count = count; }
    void setUpDownCursorPixmapCount(int count) { m_upDownCursor.count = count; }
    void setCrossCursorPixmapCount(int count) { m_crossCursor.count = count; }
    void setShowHideHandle(bool show);
    void setGraphRect(const QRect& rect); // Only its size counts. If it is empty, the whole widget is the graph.

public slots:
    void reloadMemoryAPIValues() { getValues(); }

protected:
    // One coordinate of a handle, and the parameter that it stands for.
    struct Axis {
        CSimpleNotifier* notifier = nullptr; // null: no parameter, the graph places the handle
        int value = 0;
        int minimum = 0;
        int maximum = 0;
        int position = 0; // in pixels

        bool isFixed() const { return minimum == maximum; }
        int bound(int wanted) const { return std::max(minimum, std::min(wanted, maximum)); }
        int scaled(int atMinimum, int atMaximum) const; // Converts the value to the scale between these.
    };

    struct GraphPoint {
        Axis x;
        Axis y;
    };
    using PointList = QList<GraphPoint>;

    // The indexes of a handle's parameters in the list of named addresses. -1: none.
    struct Source {
        int x = -1;
        int y = -1;
    };

    virtual QList<Source> handleSources() const = 0;
    virtual void UpdatePoints(PointList& points) = 0; // Sets the positions.
    virtual void DrawLines(QPainter& painter, const PointList& points) = 0;
    virtual void checkHandleValue() {} // Is called after values have changed.
    virtual void calcPoint(GraphPoint& point, const QPoint& pointer);
    virtual int findPoint(const QPoint& pointer) const;
    // The sum of the directions in which the handle can go: 8 up, 4 left, 2 right, 1 down.
    virtual int getCrossCursorPixmapIndex(int point) const;
    virtual QString createValueText(int point) const;
    virtual QRect valueTextRect(const GraphPoint& point, const QSize& text) const;
    virtual QList<CSimpleNotifier*> resetOrder() const; // The order in which the parameters are reset and copied.

    void rebuildPoints(); // Makes the points again after their sources have changed.
    const PointList& points() const { return m_points; }
    bool isDragged(int point) const { return point == m_dragIndex; }
    const QList<CSimpleNotifier*>& notifiers() const { return m_notifiers; }
    void showValue(int point, Axis GraphPoint::*axis, int value) // Lasts until the parameter changes.
    {
        if (point < m_points.size() && (m_points[point].*axis).notifier)
            (m_points[point].*axis).value = value;
        redraw();
    }
    int graphWidth() const { return m_graphRect.isValid() ? m_graphRect.width() : width(); }
    int graphHeight() const { return m_graphRect.isValid() ? m_graphRect.height() : height(); }

    void enterEvent(QEnterEvent*) override {} // Only handles have information.
    void leaveEvent(QEvent* event) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;

    // Where a drag began. Each pixel from there is one value, so a value that has reached its limit stays there until
    // the pointer has come back.
    struct AxisDrag {
        int pointer = 0;
        int value = 0;

        int valueAt(int now) const { return value + now - pointer; }
    };
    AxisDrag m_xDrag;
    AxisDrag m_yDrag;

private:
    void getValues();
    void memapiChangeEvent();
    void placeHandles();
    int pointAt(const QPoint& pointer);
    void drag(const QPoint& pointer);
    void endDrag();
    void hover(const QPoint& pointer);
    QCursor dragCursor() const;
    void drawHandle(QPainter& painter);
    void drawHandleOf(QPainter& painter, int point);

    bool m_isAntialiasing = false;
    bool m_isShowHideHandle = false;
    QColor m_handleColor = Qt::black;
    QColor m_lineColor = Qt::black;
    QColor m_textColor = Qt::black;
    QPixmap m_backgroundPixmap;
    CursorStrip m_lrCursor;
    CursorStrip m_upDownCursor;
    CursorStrip m_crossCursor;
    bool m_showHideHandle = false;
    QRect m_graphRect;
    QString m_coordString;

    PointList m_points;
    QList<CSimpleNotifier*> m_notifiers;
    int m_dragIndex = -1;
    int m_hoverIndex = -1;
    int m_spotlight = -1;
};
