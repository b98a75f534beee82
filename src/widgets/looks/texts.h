#pragma once

#include "widgets/foundation/CExpress.h"

// Shows a text in a dark window, such as the name of the chosen sound.
class KV_API WindowText : public CExpress {
public:
    explicit WindowText(QWidget* parent);
};

// Shows what a knob of the keyboard panel does now.
class KV_API KnobName : public WindowText {
public:
    explicit KnobName(QWidget* parent);
};
