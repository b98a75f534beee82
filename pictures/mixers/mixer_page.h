#pragma once

#include "backgrounds/page.h"

// The place where the program writes a strip's number. The plate itself is part of the background.
struct SelectPlate {
    QRectF rect;
    QString label;
};

QList<SelectPlate> selectPlates(const Form& form, const Description& description);

// Adds a small form for every part. The description names its file.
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
