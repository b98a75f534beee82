#include "widgets/looks/sliders.h"

#include "utilities/picture.h"
#include "widgets/looks/details.h"
#include "widgets/looks/palette.h"

void Fader::setGeometry(const QRect& place)
{
    CFader::setGeometry(place);
    const bool isFlat = place.width() > place.height();
    setOrientation(isFlat ? Qt::Horizontal : Qt::Vertical);
    setFlipValues(!isFlat);
    setThumbImage(picture(isFlat ? look::flatKnob : look::uprightKnob));
    setEntireSliderSize(look::groove(place.size()));
    setSlideRange(look::knobWay(place.size()));
}

LevelFader::LevelFader(QWidget* parent) : CFader(parent)
{
    setOrientation(Qt::Horizontal);
    setStripPixmap(picture(look::levelPicture));
    setEntireSliderSize(look::levelPlace);
    setKnobSlider({0, 0, 9, 9});
}

RangeSlider::RangeSlider(QWidget* parent) : CTwinSlider(parent)
{
    setFocusPolicy(Qt::ClickFocus);
    setSliderImage(picture(look::flatKnob));
    setFillRect({0, 0, 111, 8});
    setFillColor(colour::range);
    setFillColorAlpha(look::rangeAlpha);
}

void RangeSlider::setGeometry(const QRect& place)
{
    CTwinSlider::setGeometry(place);
    setEntireSliderSize(look::groove(place.size()));
    setMoveDomain(look::knobWay(place.size()));
}
