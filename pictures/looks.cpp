#include "looks.h"

#include "widgets/looks/details.h"
#include "widgets/looks/palette.h"

QColor namedColour(const QString& text)
{
    static const QHash<QString, QColor> colours = {
        {"colour::ink", colour::ink},
        {"colour::inkSoft", colour::inkSoft},
        {"colour::light", colour::light},
        {"colour::window", colour::window},
        {"colour::quiet", colour::quiet},
        {"colour::value", colour::value},
        {"colour::accent", colour::accent},
        {"colour::litSoft", colour::litSoft},
        {"colour::curve", colour::curve},
        {"colour::handle", colour::handle},
        {"colour::lampWindow", colour::lampWindow},
    };
    if (text.startsWith("colour::") && !colours.contains(text))
        qFatal("the pictures don't know the colour %s", qPrintable(text));
    return colours.value(text);
}

void addLook(Widget& w, const QString& look)
{
    const QSize size = w.rect.size().toSize();
    const auto addColour = [&w](const QString& property, const QColor& color) {
        if (!w.colors.contains(property))
            w.colors[property] = color;
    };
    if (w.type == "CVPopup") {
        w.rects["selectRect"] = look::listText(size.width());
        w.rects["spinRect"] = look::listArrows(size.width());
        w.text["spinImage"] = look::listArrowsPicture;
        addColour("foregroundColor", colour::value);
    } else if (look == "Fader") {
        w.rects["slideRange"] = look::knobWay(size);
        w.text["thumbImage"] = size.width() > size.height() ? look::flatKnob : look::uprightKnob;
    } else if (look == "LevelFader") {
        w.rects["entireSliderSize"] = look::levelPlace;
        w.text["stripPixmap"] = look::levelPicture;
    } else if (look == "RangeSlider") {
        w.rects["moveDomain"] = look::knobWay(size);
        w.text["sliderImage"] = look::flatKnob;
        w.text["fillColorAlpha"] = QString::number(look::rangeAlpha);
        addColour("fillColor", colour::range);
    } else if (look == "NameField") {
        addColour("textColor", colour::value);
    } else if (look == "WindowText") {
        addColour("foregroundColor", colour::light);
    } else if (look == "KnobName") {
        addColour("foregroundColor", colour::quiet);
        addColour("backgroundColor", colour::knobWindow);
    } else if (look == "EffectTitle") {
        addColour("foregroundColor", colour::ink);
    }
}
