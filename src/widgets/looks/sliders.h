#pragma once

#include "widgets/sliders/CFader.h"
#include "widgets/sliders/CTwinSlider.h"

// Sets a value. It is vertical if it is higher than wide.
class KV_API Fader : public CFader {
public:
    using CFader::CFader;

    // Also sets all that depends on the size.
    void setGeometry(const QRect& place);
};

// Sets a level in a mixer.
class KV_API LevelFader : public CFader {
public:
    explicit LevelFader(QWidget* parent);
};

// Sets both ends of a range.
class KV_API RangeSlider : public CTwinSlider {
public:
    explicit RangeSlider(QWidget* parent);

    // Also sets all that depends on the size.
    void setGeometry(const QRect& place);
};
