/*
 * Shows the categories, bank, program number and name of a part's voice. Six notifiers watch the
 * values behind them, and a change of any one runs refresh(), which reads them all again and
 * rewrites the labels and the info text. The memory turns the numbers into names, so refresh()
 * does nothing until the strip is attached.
 */
#include "mainEditor_addon/mixers/voice_strip.h"

#include "include/shared_constants.h"
#include "mainEditor_addon/foundation/view_host.h"
#include "memapi/editor_interface.h"
#include "widgets/foundation/CExpress.h"
#include "widgets/foundation/parameter_value.h"
#include "widgets/value_fields/CLabelDisplay.h"
#include "widgets/value_fields/CVPopup.h"

VoiceStrip::VoiceStrip(const QString& title, const QString& label, QFrame& frame, Mixer& mixer,
                       const std::function<void()>& select)
    : MixerStrip(Part, label, frame, mixer, select), m_title(title)
{
    if (auto* output = frame.findChild<CVPopup*>("popupOutputSelect")) // drum voices have other names for outputs
        connect(createNotifiers(this, "FEkVoiceCommon/kType").first(), &CSimpleNotifier::valueChanged, output,
                [output] { output->process(nullptr, ProxyOperation::ValueChanged, 0); });

    // The order must match enum Value, whose constants index this list: Name is 5 and picks
    // FEkVoiceCommon/kName.
    m_values = createNotifiers(this, "FEkVoiceCommonParam8/kVoiceCategory1Main;"
                                     "FEkVoiceCommonParam8/kVoiceCategory2Main;"
                                     "FEkMultiPartVoice/kBankSelectMsb;FEkMultiPartVoice/kBankSelectLsb;"
                                     "FEkMultiPartVoice/kProgramNumber;FEkVoiceCommon/kName");
    for (CSimpleNotifier* value : m_values) {
        value->setAlwaysUpdate(true); // reports a value even if it changes back after refresh() has read it
        connect(value, &CSimpleNotifier::valueChanged, this, &VoiceStrip::refresh);
    }
}

int VoiceStrip::value(Value which) const
{
    return storedValue(*m_values[which]);
}

// Does nothing if the strip has no such label: the small ones lack some.
void VoiceStrip::show(const char* label, const QString& text)
{
    if (auto* item = frame().findChild<CExpress*>(label))
        item->setText(text);
}

void VoiceStrip::refresh()
{
    if (!memory())
        return;
    // "lookUp" points to a member function of the memory that takes an index and fills in a name.
    // A failed look-up gives an empty text, which the code below can test like a missing name.
    const auto nameOf = [this](auto lookUp, int index) {
        QString name;
        return (memory()->*lookUp)(index, &name) == S_OK ? name : QString();
    };

    QStringList categories;
    QStringList shortCategories;
    // A category without a short name is left out, so a voice with only one of the two shows that
    // one without a slash.
    for (const Value which : {FirstCategory, SecondCategory}) {
        const QString shortName = nameOf(&ZebIMemAPI::voiceMainCategoryShortName, value(which));
        if (shortName.isEmpty())
            continue;
        shortCategories += shortName;
        categories += nameOf(&ZebIMemAPI::voiceMainCategoryName, value(which));
    }
    // Neither category has a short name: the label gets dashes, and the info text takes the full
    // name found for the second value. This also makes sure that shortCategories has an entry,
    // which first() needs below.
    if (categories.isEmpty()) {
        shortCategories += "--";
        categories += nameOf(&ZebIMemAPI::voiceMainCategoryName, value(SecondCategory));
    }

    // Starts at -1 so that the index is defined even if the call sets none. A bank without a short
    // name is shown as "---".
    int bank = -1;
    memory()->bankIndexFromBankSelect(value(BankMsb), value(BankLsb), &bank);
    const QString shortBank = nameOf(&ZebIMemAPI::bankShortName, bank);

    const QString program = displayText(*m_values[Program], value(Program), 0);
    const QString name = storedName(*m_values[Name]);

    // The strip is not told its form, so the bank label stands for the large one. That one shows
    // two categories as "A/B", the small one only "A".
    const bool large = frame().findChild<CExpress*>("labelBank");
    show("labelCategory", large ? shortCategories.join('/') : shortCategories.first());
    show("labelBank", shortBank.isEmpty() ? "---" : shortBank);
    show("labelProgramNumber", program);
    show("labelVoiceName", name);

    // The separator used below puts the title at the left and indents the other lines by two
    // blanks.
    const QStringList information{m_title, categories.join(" / "),
                                  nameOf(&ZebIMemAPI::bankName, bank) + " : " + program, name};
    m_window.setInfoText(frame().findChild<CLabelDisplay*>(),
                         information.join("\n  ") + '\n' + SharedConstants::kModifierText + "+L");
}
