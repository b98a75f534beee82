#include "utilities/fonts.h"

#include <QWidget>

namespace {

bool languageJp = false;

struct FontSize {
    const char* family;
    int pixels;
};

constexpr FontSize ownFonts[] = {
    {"CORDA KV font 7 Bold", 7}, {"CORDA KV font 7 Reg", 7},   {"CORDA KV font 8", 8},
    {"CORDA KV font 10", 10},    {"CORDA KV font Rogan 8", 8},
};

} // namespace

bool NS_Utilities::isLanguageJp()
{
    return languageJp;
}

void NS_Utilities::setIsLanguageJp(bool japanese)
{
    languageJp = japanese;
}

void NS_Utilities::adjustFont(QWidget* widget)
{
    if (!widget)
        return;
    for (QObject* child : widget->children())
        if (child->isWidgetType())
            adjustFont(static_cast<QWidget*>(child));

    if (!widget->testAttribute(Qt::WA_SetFont))
        return;
    QFont font = widget->font();
    for (const FontSize& own : ownFonts)
        if (font.family() == QLatin1String(own.family))
            font.setPixelSize(own.pixels);
    widget->setFont(font);
}
