#include "widgets/looks/buttons.h"

Switch::Switch(QWidget* parent) : COnOffButton(parent)
{
    setnSubImages(2);
    setOnStateTrigger(buttonPush);
    setOffStateTrigger(buttonPush);
}

PushButton::PushButton(QWidget* parent) : COnOffButton(parent)
{
    setnSubImages(2);
    setCheckable(false);
}

OptionButton::OptionButton(QWidget* parent) : CRadioButton(parent)
{
    setnSubImages(2);
    setOnTrigger(buttonPush);
}
