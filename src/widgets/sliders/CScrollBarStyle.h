#pragma once

#include <QCommonStyle>
#include <QPixmap>

#include "com/api.h"

class QStyleOptionSlider;

// Lays out and draws vertical scroll bars from pictures.
class KV_API CScrollBarStyle : public QCommonStyle {
    Q_OBJECT

public:
    struct Images {
        QPixmap scrollUp; // rows of both arrows: released, pressed
        QPixmap scrollDown;
        QPixmap handleUpper;
        QPixmap handleLower;
        QPixmap handleCenter;
        QPixmap handleGap; // stretched between the other parts of the handle
    };
    Images images;

    void drawComplexControl(ComplexControl control, const QStyleOptionComplex* option, QPainter* painter,
                            const QWidget* widget) const override;
    SubControl hitTestComplexControl(ComplexControl control, const QStyleOptionComplex* option, const QPoint& position,
                                     const QWidget* widget) const override;
    QRect subControlRect(ComplexControl control, const QStyleOptionComplex* option, SubControl subControl,
                         const QWidget* widget) const override;
    int styleHint(StyleHint hint, const QStyleOption* option, const QWidget* widget,
                  QStyleHintReturn* returnData) const override;

private:
    struct Layout {
        QRect upArrow;
        QRect downArrow;
        QRect groove;
        QRect handle;
        QRect pageUp;
        QRect pageDown;
    };

    Layout layOut(const QStyleOptionSlider& bar) const;
    void drawHandle(QPainter& painter, const QRect& handle) const;
};
