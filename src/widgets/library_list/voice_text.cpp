#include "widgets/library_list/voice_text.h"

#include <QStringList>

#include "memapi/editor_interface.h"

namespace {

constexpr int notAssigned = 16; // the main category of a voice without one

const QString nothing = QStringLiteral("---");

bool isAssigned(int category)
{
    return category / 16 < notAssigned;
}

} // namespace

VoiceText::VoiceText(const QString& text)
{
    QStringList fields = text.split(':');
    name = fields.takeLast();
    if (name.isEmpty())
        name = nothing;
    const int first = fields.isEmpty() ? noCategory : static_cast<int>(fields[0].toUInt());
    const int second = fields.size() < 2 ? noCategory : static_cast<int>(fields[1].toUInt());
    if (!isAssigned(first) && second != noCategory) {
        places = {{second, noCategory, isAssigned(second)}};
    } else if (first == second || !isAssigned(second)) {
        places = {{first, noCategory, false}};
    } else {
        places = {{first, second, false}, {second, first, true}};
    }
}

QString voiceMainCategory(ZebIMemAPI& memory, int category)
{
    QString name = nothing;
    if (category != VoiceText::noCategory)
        memory.voiceMainCategoryName(category / 16, &name);
    return name;
}

QString voiceSubCategory(ZebIMemAPI& memory, int category)
{
    QString name = nothing;
    if (category != VoiceText::noCategory)
        memory.voiceSubCategoryName(category / 16, category % 16, &name);
    return name;
}
