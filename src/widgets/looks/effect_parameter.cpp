#include "widgets/looks/effect_parameter.h"

#include "widgets/looks/details.h"
#include "widgets/looks/palette.h"

EffectTitle::EffectTitle(QWidget* parent) : CExpress(parent)
{
    setAlignment(Qt::AlignLeft | Qt::AlignVCenter);
    setForegroundColor(colour::ink);
    setTrim(true);
    setTrimLabel(look::ellipsis);
}

EffectKnob::EffectKnob(QWidget* parent) : Knob(parent)
{
    setTrimLabel(look::ellipsis);
    setReplaceBefore("([-+0-9.]+k{0,1})(ms|Hz|dB|deg)$");
    setReplaceAfter("\\1");
}

EffectField::EffectField(QWidget* parent) : ValueField(parent)
{
    setTrim(true);
    setTrimLabel(look::ellipsis);
}
