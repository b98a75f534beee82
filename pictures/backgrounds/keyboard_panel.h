#pragma once

#include "backgrounds/page.h"

// The panel along the bottom: live names above the knobs, and the piano.
class KeyboardPanel : public Page {
public:
    using Page::Page;

protected:
    void drawGround(Canvas& c) override;
    void drawPlace(Canvas& c, const Widget& w) override;

private:
    void drawDividers(Canvas& c);
    void drawBracket(Canvas& c);
    void drawKnobNames(Canvas& c);
};
