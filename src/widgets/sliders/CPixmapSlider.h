#pragma once

#include <QAbstractSlider>

#include "widgets/foundation/bound_widget.h"
#include "widgets/foundation/hidden_drag.h"
#include "widgets/foundation/wheel_notches.h"

// Shows one picture for each value, from a film strip with the minimum first. It is dragged up and down.
class KV_API CPixmapSlider : public BoundWidget<QAbstractSlider> {
    Q_OBJECT
    KV_BOUND_WIDGET
    Q_PROPERTY(QPixmap combinedImage READ combinedImage WRITE setCombinedImage)
    Q_PROPERTY(int nSubImages READ nSubImages WRITE setnSubImages)
    Q_PROPERTY(int tableId READ tableId WRITE setTableId)

public:
    explicit CPixmapSlider(QWidget* parent = nullptr);

    QSize sizeHint() const override { return {16, 16}; }
    QSize minimumSizeHint() const override { return {0, 0}; }
    void repaintScreenPrimitive(QPainter& painter) override;

    QPixmap combinedImage() const { return m_combinedImage; }
    int nSubImages() const { return m_subImages; }
    int tableId() const { return m_tableId; }

    void setCombinedImage(const QPixmap& image);
    void setnSubImages(int rows);
    void setTableId(int tableId) { m_tableId = tableId; }

signals:
    void valueChanged(const QString& text);

protected:
    void mousePressEvent(QMouseEvent* event) override;
    void mouseMoveEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;
    void wheelEvent(QWheelEvent* event) override;
    void focusOutEvent(QFocusEvent* event) override;
    void hideEvent(QHideEvent* event) override;

private:
    void valueChange();

    QPixmap m_combinedImage;
    int m_subImages = 0;
    int m_tableId = 0;
    HiddenDrag m_drag{*this};
    WheelNotches m_wheelNotches;
};
