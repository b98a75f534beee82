#pragma once

#include <QString>

#include "com/api.h"

class ZebIMemAPI;

// What the pages tell about a wave.
struct KV_API WaveTexts {
    WaveTexts(ZebIMemAPI& memory, int bank, int number);

    // For the information pane, below whom the wave belongs to.
    QString information(const QString& owner) const;

    QString bank;
    QString number;
    QString category;
    QString name;
};
