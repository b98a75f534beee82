#pragma once

#include "backgrounds/page.h"

// Where the program writes a strip's number; the plate is part of the background.
struct SelectPlate {
    QRectF rect;
    QString label;
};

QList<SelectPlate> selectPlates(const Form& form, const Description& description);

// A mixer shows one small form for every part, which the description names.
void addMixerStrips(Form& form, const Description& description, const QString& formFile);

// A mixer: a master strip, the strips of the parts, and the tabs that switch between two mixers.
class MixerPage : public Page {
public:
    using Page::Page;

protected:
    void drawGround(Canvas& c) override;

private:
    void drawTabs(Canvas& c);
};
