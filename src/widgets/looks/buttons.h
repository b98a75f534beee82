#pragma once

#include "widgets/buttons/COnOffButton.h"
#include "widgets/buttons/CRadioButton.h"

// Turns something on or off as soon as it is pressed.
class KV_API Switch : public COnOffButton {
public:
    explicit Switch(QWidget* parent);
};

// Does something when it is released.
class KV_API PushButton : public COnOffButton {
public:
    explicit PushButton(QWidget* parent);
};

// Chooses one of several values, or one of several pages, as soon as it is pressed.
class KV_API OptionButton : public CRadioButton {
public:
    explicit OptionButton(QWidget* parent);
};
