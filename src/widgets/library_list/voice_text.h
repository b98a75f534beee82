#pragma once

#include <QList>
#include <QString>

#include "com/api.h"

class ZebIMemAPI;

// A voice as the lists name it: "first category:second category:name". Each category can be left out. It is a number,
// 16 * main + sub.
struct KV_API VoiceText {
    static constexpr int noCategory = 272; // higher than all categories and "not assigned", so it is sorted last

    // A voice stands in the list of each of its categories.
    struct Place {
        int category;
        int otherCategory; // noCategory: there is none
        bool isSecond;     // true: the second category, with the voice's second favourite mark
    };

    explicit VoiceText(const QString& text);

    QString name;
    QList<Place> places; // One or two. A list by banks shows the first.
};

// The names of a category and of its subcategory; "---" for a voice without one.
KV_API QString voiceMainCategory(ZebIMemAPI& memory, int category);
KV_API QString voiceSubCategory(ZebIMemAPI& memory, int category);
