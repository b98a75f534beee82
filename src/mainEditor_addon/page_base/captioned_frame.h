#pragma once

#include <QList>

#include "widgets/foundation/CBgFrame.h"

// A frame whose background picture names its controls. Captions are softer while their controls are hidden. If the
// frame has no controls itself, its picture names those of its parent.
class KV_API CaptionedFrame : public CBgFrame {
    Q_OBJECT

public:
    using CBgFrame::CBgFrame;

protected:
    bool event(QEvent* event) override;
    bool eventFilter(QObject* watched, QEvent* event) override;
    void paintEvent(QPaintEvent* event) override;

private:
    struct Caption {
        QRectF place;
        const QWidget* control;
    };
    const QWidget* holder() const;
    QWidget* findControl(QLatin1String name) const;
    void findCaptions();
    void followControls();

    QList<Caption> m_captions;
    QList<QRectF> m_soft;
};
