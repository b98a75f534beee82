#include "widgets/looks/texts.h"

#include "widgets/looks/palette.h"

WindowText::WindowText(QWidget* parent) : CExpress(parent)
{
    setAlignment(Qt::AlignLeft | Qt::AlignVCenter);
    setForegroundColor(colour::light);
}

KnobName::KnobName(QWidget* parent) : WindowText(parent)
{
    setForegroundColor(colour::quiet);
    setBackgroundColor(colour::knobWindow);
}
