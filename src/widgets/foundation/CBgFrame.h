#pragma once

#include <QFrame>

#include "utilities/picture.h"
#include "widgets/foundation/double_buffered.h"

// A frame with a background picture. Editor pages and their panels derive from it. A picture that is given by its name
// is loaded when the frame is first shown.
class KV_API CBgFrame : public DoubleBuffered<QFrame> {
    Q_OBJECT
    Q_PROPERTY(QPixmap backgroundPixmap READ backgroundPixmap WRITE setBackgroundPixmap)

public:
    explicit CBgFrame(QWidget* parent = nullptr, const char* name = nullptr);

    QPixmap backgroundPixmap() const { return m_background.pixmap(); }
    QSize sizeHint() const override { return {100, 100}; }
    QSize minimumSizeHint() const override { return {0, 0}; }
    QPixmap finishedPicture() const override;
    void repaintScreenPrimitive(QPainter& painter) override;

public slots:
    void setBackgroundPixmap(const QPixmap& pixmap);
    void setBackgroundPicture(const QString& name);

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    LazyPicture m_background;
};
