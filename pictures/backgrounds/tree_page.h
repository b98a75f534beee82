#pragma once

#include "backgrounds/page.h"

// A navigation tree at the left of the pages.
class TreePage : public Page {
public:
    using Page::Page;

protected:
    void drawGround(Canvas& c) override;
    void drawScales(Canvas& c) override;
};
