#pragma once

#include <QFrame>

#include "widgets/foundation/double_buffered.h"

// A frame with a background picture. Editor pages and their panels derive from it.
class KV_API CBgFrame : public DoubleBuffered<QFrame> {
    Q_OBJECT
    Q_PROPERTY(QPixmap backgroundPixmap READ backgroundPixmap WRITE setBackgroundPixmap)

public:
    explicit CBgFrame(QWidget* parent = nullptr, const char* name = nullptr);

    QPixmap backgroundPixmap() const { return m_backgroundPixmap; }
    QSize sizeHint() const override { return {100, 100}; }
    QSize minimumSizeHint() const override { return {0, 0}; }
    void repaintScreenPrimitive(QPainter& painter) override;

public slots:
    void setBackgroundPixmap(const QPixmap& pixmap);

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    QPixmap m_backgroundPixmap;
};
