#pragma once

#include <QList>
#include <QString>

#include "com/api.h"

class ZebIMemAPI;

// A voice as the lists name it: "first category:second category:name", either category or both left out. A category is
// a number, 16 * main + sub.
struct KV_API VoiceText {
    static constexpr int noCategory = 272; // behind all categories, and behind "not assigned"

    // A voice stands in the list of each of its categories.
    struct Place {
        int category;
        int otherCategory; // or none
        bool isSecond;     // the voice has a favourite mark for each category
    };

    explicit VoiceText(const QString& text);

    QString name;
    QList<Place> places; // one or two; a list by banks shows the first
};

// The names of a category and of its subcategory; "---" for a voice without one.
KV_API QString voiceMainCategory(ZebIMemAPI& memory, int category);
KV_API QString voiceSubCategory(ZebIMemAPI& memory, int category);
