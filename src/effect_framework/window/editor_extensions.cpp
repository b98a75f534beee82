/*
 * Connects an effect editor to one effect block of the device. The block's kind selects the
 * address names, and Attach() uses them to create a notifier for each of the sixteen slots and, if
 * the place has one, a meter. Later values then arrive through the slots of AnxEditor.
 */
#include "effect_framework/window/editor_extensions.h"

#include "console/frame/meter_notifier.h"
#include "memapi/editor_interface.h"
#include "memapi/notifiers.h"

namespace {

struct BlockNames {
    const char* parameters;
    const char* meter;
};

BlockNames namesOf(EffectBlock block)
{
    switch (block) {
    case EffectBlock::VoiceInsertion:
        return {"FCkVoiceInsertionBlockParam16", "FCkVoiceInsertionBlockMeter/kLevelMeter"};
    case EffectBlock::MultiChorus:
        return {"00kMultiChorusParam16", nullptr};
    case EffectBlock::MultiReverb:
        return {"00kMultiReverbParam16", nullptr};
    case EffectBlock::AudioInsertion:
        return {"FDkMultiInsertionBlockParam16", "FDkMultiInsertionBlockMeter/kLevelMeter"};
    case EffectBlock::MasterEffect:
        return {"00kMultiMasterEffectParam16", "00kMultiMasterEffectMeter/kLevelMeter"};
    }
    return {};
}

} // namespace

AnxEditorIEditorExtensions::AnxEditorIEditorExtensions(IGenericEditorPluginInterface& addOn, const EffectPlace& place)
    : m_addOn(addOn), m_place(place)
{
    // Closing deletes the widget, so it must be created with new, and pointers to it end there.
    setAttribute(Qt::WA_DeleteOnClose);
}

HRESULT AnxEditorIEditorExtensions::Attach(IMemAPI* memory)
{
    // Attaching the same memory again must not create a second set of notifiers. The first test
    // keeps a null memory from matching the initial null and returning S_OK.
    if (attachedMemAPI() && attachedMemAPI() == dynamic_cast<ZebIMemAPI*>(memory))
        return S_OK;
    attachMemAPI(memory);
    if (!attachedMemAPI())
        return E_INVALIDARG;

    const BlockNames names = namesOf(m_place.block);
    for (int slot = 0; slot < slotCount; ++slot) {
        // Slots count from 0 but addresses from 1: slot 0 is kParameter1 and slot 15 is
        // kParameter16.
        const QString address = QStringLiteral("%1/kParameter%2").arg(names.parameters).arg(slot + 1);
        CSimpleNotifier* notifier =
            CSimpleNotifier::Create(*memory, this, address, -1, SLOT(parameterChanged(int, CSimpleNotifier*)));
        // Another block can have the same value, but an effect with another range.
        notifier->setAlwaysUpdate(true);
        setParameterNotifier(slot, notifier);
        // The first value brings the range along, so this comes after setParameterNotifier().
        memory->MAPI_assignServer(notifier, 0);
    }
    if (m_place.hasMeter) {
        auto* meter = new CMeterNotifier(attachedMemAPI(), this, names.meter, 0, SLOT(meterChanged(int)));
        // showEvent() and hideEvent() emit these signals, so the meter follows the widget's
        // visibility.
        connect(this, &AnxEditor::startMeter, meter, &CMeterNotifier::start);
        connect(this, &AnxEditor::stopMeter, meter, &CMeterNotifier::stop);
    }
    return S_OK;
}

// The caller gets a plain pointer; no reference is added here.
HRESULT AnxEditorIEditorExtensions::GetAddOn(IGenericEditorPluginInterface** addOn)
{
    if (!addOn)
        return E_FAIL;
    *addOn = &m_addOn;
    return S_OK;
}
