/*
 * Lists the user banks that can take the voice of one part and keeps the place of that voice
 * chosen. The banks are picked once, in the constructor, by the kind the voice has at that moment;
 * followVoice() then only moves the choice when the part's bank or program changes.
 */
#include "import_store_addon/StoreUserBankList.h"

#include "cma/models/voice_specifications.h"
#include "console/name_map/value_at.h"
#include "memapi/editor_interface.h"
#include "memapi/notifiers.h"
#include "widgets/library_list/CLibraryList.h"
#include "widgets/library_list/voice_text.h"

#include "ui_storeUserBankList.h"

StoreUserBankList::StoreUserBankList(QWidget* parent, ZebIMemAPI& memory, int part)
    : UserBankList(parent, memory), m_part(part)
{
    Ui::storeUserBankList form;
    form.setupUi(this);
    setControls(*form.scrollBar, *form.buttonFolderUp, *form.buttonFolderDown);
    list().addHeader("Category", 103, Qt::AlignCenter);
    list().addHeader("Sub", 90, Qt::AlignCenter);
    list().addHeader("2nd", 68, Qt::AlignCenter);

    // A bank takes one kind of voice. Only the bank of the mixing takes both, so a drum voice can go back there.
    const std::optional<VoiceSlot> current = slotOfPart(memory, part);
    // The kind isn't watched here, so the list fits only as long as the voice keeps it. StoreVoice
    // hides its button otherwise.
    const bool isDrum = valueAt(memory, "kVoiceCommon/kType", part) == CMA::VoiceType_Drum;
    const auto hasBank = [&](int bank) {
        // A drum voice from the mixing bank thus sees the drum banks and the mixing bank, a normal
        // voice from a normal bank just the normal ones.
        return memory.isDrumBank(bank) == isDrum || (current && current->bank == bank);
    };
    fill(hasBank, [&memory](const VoiceText& voice) {
        const VoiceText::Place& place = voice.places.first();
        return QStringList{voiceMainCategory(memory, place.category), voiceSubCategory(memory, place.category),
                           voiceMainCategory(memory, place.otherCategory)};
    });
    // Needs the filled list, since it looks up the item of the place.
    followVoice();
    // Bank and program are three separate values, and a change of any of them can mean another
    // place.
    for (const char* value :
         {"FEkMultiPartVoice/kBankSelectMsb", "FEkMultiPartVoice/kBankSelectLsb", "FEkMultiPartVoice/kProgramNumber"})
        CSimpleNotifier::Create(memory, this, value, part, SLOT(followVoice()));
}

void StoreUserBankList::followVoice()
{
    const std::optional<VoiceSlot> voice = slotOfPart(m_memory, m_part);
    // Without a real change the place that the user has picked meanwhile stays chosen.
    if (voice == m_voice)
        return;
    m_voice = voice;
    // Drops the old choice first, so that none is left when the part's voice has no slot.
    list().release();
    if (voice)
        list().setCurrentItem(itemOf(*voice));
    emit selectChanged();
}
