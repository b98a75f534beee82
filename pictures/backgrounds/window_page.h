#pragma once

#include "backgrounds/page.h"

// A library or a dialog: its title stands beside the key that closes it.
class WindowPage : public Page {
public:
    using Page::Page;

    // The key that closes the window of this form, or null.
    static const Widget* closeKey(const Form& form);

protected:
    void drawGround(Canvas& c) override;
    void drawHead(Canvas& c) override;

private:
    void drawList(Canvas& c, const QRectF& list);
};
