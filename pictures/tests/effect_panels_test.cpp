/*
 * Compares the effect tables with the strip table, so that each control finds a picture cut to the
 * size it expects. The strips drawn as front panels or name plates lead to the effects: the first
 * word of such a strip selects the tables to check.
 */
#include "effect_framework/effect_tables.h"
#include "effects/front_panel.h"
#include "strips/strip_table.h"

#include <gtest/gtest.h>

namespace {

const Strip* findPicture(const QList<Strip>& strips, const EffectTables& tables, int id)
{
    return findStrip(strips, ":/img/effects/" + effect::pictureName(tables, id));
}

// The size that the program cuts out of a control's picture.
QSize frameOf(const PanelControl& line)
{
    const ControlStyle& style = line.style;
    // A slider's picture holds only its knob. Other controls take the width of drawRect, or their
    // own width if that is null, and the height of one frame.
    if (style.kind == ControlKind::Slider)
        return QSize(style.knob.width(), style.knob.height());
    return QSize(style.drawRect.isNull() ? line.rect.width() : style.drawRect.width(), style.frameHeight);
}

} // namespace

TEST(EffectPanels, HavePicturesAsLargeAsTheirControls)
{
    const QList<Strip> strips = readStripTable(PICTURES);
    int panels = 0;
    for (const Strip& panel : strips) {
        if (panel.drawing != "front panel" && panel.drawing != "name plate")
            continue;
        ++panels;
        const EffectTables& tables = effect::tablesOf(panel.words.first());
        for (const BitmapDescriptor& bitmap : tables.bitmaps)
            EXPECT_TRUE(findPicture(strips, tables, bitmap.id)) << bitmap.path;
        for (const PanelControl& line : tables.controls) {
            SCOPED_TRACE(std::string(tables.title) + ", " + tables.parameters[line.tag].name);
            for (const int id : {line.style.bitmap, line.style.disabledBitmap}) {
                // An id without a picture is passed over here, since the loop above already
                // reports missing bitmaps of the table.
                if (const Strip* strip = findPicture(strips, tables, id)) {
                    EXPECT_EQ(strip->cell, frameOf(line));
                    // A strip may have more rows than the control uses, but not fewer.
                    EXPECT_GE(strip->rows, line.style.frameCount);
                }
            }
            if (line.dimmed) {
                EXPECT_EQ(findPicture(strips, tables, line.dimmed->bitmap)->cell,
                          QSize(line.dimmed->rect.width(), line.dimmed->rect.height()));
            }
        }
    }
    EXPECT_EQ(panels, 11); // one for each effect, and the name plate of both reverbs
}
