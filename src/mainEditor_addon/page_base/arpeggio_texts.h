#pragma once

#include <QString>

#include "com/api.h"

class ZebIMemAPI;

// What the page and the library tell about an arpeggio type.
struct KV_API ArpeggioTexts {
    ArpeggioTexts(ZebIMemAPI& memory, int type);
    ArpeggioTexts(ZebIMemAPI& memory, int type, const QString& entry); // as the memory lists it

    QString bank = "---";
    QString category = "---";
    QString subCategory = "---";
    QString number = "-";
    QString name = "Off";
};
