/*
 * Turns the number of an arpeggio type into the texts that a page shows. The short constructor
 * asks the memory for the type's entry and hands it to the other one, which splits it and looks up
 * the bank and the categories.
 */
#include "mainEditor_addon/page_base/arpeggio_texts.h"

#include "memapi/editor_interface.h"

namespace {

constexpr int firstUserType = 8192;

QString entryOf(ZebIMemAPI& memory, int type)
{
    QString entry;
    if (type != 0)
        memory.arpeggioName(type, &entry);
    return entry;
}

} // namespace

ArpeggioTexts::ArpeggioTexts(ZebIMemAPI& memory, int type) : ArpeggioTexts(memory, type, entryOf(memory, type)) {}

// An entry is a code for the categories, a colon, and the name.
ArpeggioTexts::ArpeggioTexts(ZebIMemAPI& memory, int type, const QString& entry)
{
    const bool isUserType = type >= firstUserType;
    memory.arpeggioBankName(isUserType, &bank);
    if (type == 0)
        return;
    // User types count from 1 again: 8192 becomes "1".
    number = QString::number(isUserType ? type - firstUserType + 1 : type);
    name = entry.section(':', -1);
    if (name.isEmpty())
        name = "---";
    if (entry.contains(':')) {
        // The lowest four bits are the sub category, the bits above them the main one: code 35
        // gives 2 and 3.
        const auto code = static_cast<int>(entry.section(':', 0, 0).toUInt());
        memory.arpeggioMainCategoryName(code >> 4, &category);
        memory.arpeggioSubCategoryName(code & 0xF, &subCategory);
    }
}
