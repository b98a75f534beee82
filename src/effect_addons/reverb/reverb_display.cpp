/*
 * Draws a label, and below a moved slider's label its value, over a piece of the panel's
 * background. showParameter() chooses the parameter and notes the movement, onIdle() gives that
 * movement a time and later returns to the title, and drawEnabled() paints whatever m_shown says.
 */
#include "effect_addons/reverb/reverb_display.h"

#include "effect_addons/reverb/panel_tables.h"
#include "effect_framework/panes/gui_editor.h"
#include "effect_framework/values/parameter_storage.h"

namespace {

// The place of each parameter's label in the picture of labels.
constexpr int labels[] = {0, 4, 1, 2, 3, 5, 6, 7, 8};

} // namespace

JANX_ReverbDisplay::JANX_ReverbDisplay(JGuiEditor& editor, int titleLabel)
    : JBitmapPicture(editor, reverb::displayRect, noTag), m_titleLabel(titleLabel)
{
    setBackBitmap(editor.bitmap(panelBitmap), reverb::displayRect.topLeft());
}

void JANX_ReverbDisplay::showParameter(int tag)
{
    // Set even if the parameter is already shown, so that further movement prolongs the display.
    m_moved = true;
    if (tag == m_shown)
        return;
    m_shown = tag;
    setDirty(true);
}

void JANX_ReverbDisplay::setValueByTag(int tag, float)
{
    // The value itself isn't kept, because drawValue() reads it from the storage.
    if (tag == m_shown)
        setDirty(true);
}

void JANX_ReverbDisplay::onIdle(const JEvent& event)
{
    constexpr unsigned hold = 1500;
    if (m_moved) {
        m_moved = false;
        // showParameter() knows no time, so the hold counts from the first idle event after the
        // movement. Moved at 3000, the value still shows at 4500 and goes at 4501.
        m_movedAt = event.time;
    } else if (m_shown != noTag && event.time > m_movedAt + hold) {
        m_shown = noTag;
        setDirty(true);
    }
}

void JANX_ReverbDisplay::drawEnabled(JCanvas& canvas)
{
    JBitmapPicture::drawEnabled(canvas);
    if (const JBitmap* strip = editor().bitmap(reverb::labelBitmap)) {
        // The table has nine entries, so a shown tag must be from 0 to 8.
        const int label = m_shown == noTag ? m_titleLabel : labels[m_shown];
        canvas.drawBitmap(*strip, reverb::labelRect, {0, label * reverb::labelRect.height()});
    }
    if (m_shown != noTag)
        drawValue(canvas);
}

// Draws the value with letters from a picture, where they are one below the other. It has only capitals.
void JANX_ReverbDisplay::drawValue(JCanvas& canvas) const
{
    constexpr int cell = reverb::valueRect.height();
    // The order must match the picture, as a character's index gives its cell: the point is at 11
    // * cell.
    const QString characters = QStringLiteral("0123456789 .HKMSZ");
    const JBitmap* font = editor().bitmap(reverb::fontBitmap);
    if (!font)
        return;
    const QString text = editor().storage().valueText(m_shown, editor().storage().value(m_shown)).toUpper();
    // Aligned to the right: four characters begin four cells before the right edge.
    JRect place{reverb::valueRect.right - static_cast<int>(text.size()) * cell, reverb::valueRect.top, 0, 0};
    place.right = place.left + cell;
    place.bottom = place.top + cell;
    for (const QChar character : text) {
        // A character without a picture leaves an empty cell, as the place moves on regardless.
        if (const auto letter = characters.indexOf(character); letter >= 0)
            canvas.drawBitmap(*font, place, {0, static_cast<int>(letter) * cell});
        place = place.movedBy({cell, 0});
    }
}
