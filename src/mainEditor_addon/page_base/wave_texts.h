#pragma once

#include <QString>

#include "com/api.h"

class ZebIMemAPI;

// What the pages tell about a wave.
struct KV_API WaveTexts {
    WaveTexts(ZebIMemAPI& memory, int bank, int number);

    // The text for the information pane. Its first line is the owner, such as "Part1 - Element1".
    QString information(const QString& owner) const;

    QString bank;
    QString number;
    QString category;
    QString name;
};
