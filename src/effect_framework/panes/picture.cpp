/*
 * Turns the mouse off for pictures, so they take no input.
 */
#include "effect_framework/panes/picture.h"

JPicture::JPicture(JGuiEditor& editor, const JRect& rect, int tag) : JControl(editor, rect, tag)
{
    setMouseEnabled(false);
}
