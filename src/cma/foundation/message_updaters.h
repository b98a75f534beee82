#pragma once

#include "cma/foundation/message_spec.h"
#include "cma/foundation/model_updater_cma.h"

// The updaters that send a changed value to the device as a parameter change and then mark the sound as edited. The
// updaters of single blocks derive from them and override what is special there.
namespace CMA {

// Sends during bulk actions, too. Derived classes can ask isTgiBulkExecut() and send nothing then.
template <class T> class KV_API UpdaterToSendMeassage : public ModelUpdaterCma<T> {
public:
    UpdaterToSendMeassage(MeassageSpecInterface<T>& specification, OutputControl& output, unsigned bulkActions)
        : ModelUpdaterCma<T>(output, bulkActions), m_specification(specification)
    {
    }

protected:
    void execUpdate(ModelSrv::ModelPart* part, T value, unsigned index) override;

    // Sends the value, if the parameter has an address in the current state of the device.
    virtual void sendMidiMessage(ModelSrv::ModelPart* part, T value, unsigned index);
    // Sends what the device must know before the parameter change.
    virtual void sendMidiMessageIntroduction(ModelSrv::ModelPart*) {}
    virtual void execEditFlag(ModelSrv::ModelPart*, unsigned) {}

    const MeassageSpecInterface<T>& specification() const { return m_specification; }

private:
    MeassageSpecInterface<T>& m_specification;
};

// Sends nothing during bulk actions.
template <class T> class KV_API UpdaterToSendBulkMeassage : public UpdaterToSendMeassage<T> {
public:
    using UpdaterToSendMeassage<T>::UpdaterToSendMeassage;

protected:
    void execUpdate(ModelSrv::ModelPart* part, T value, unsigned index) override;
};

// Sends nothing during bulk actions, since the tone generator's bulk transmission can't take these parameters. Writes a
// debug text instead.
template <class T> class KV_API UpdaterToSendMIDIMeassage : public UpdaterToSendMeassage<T> {
public:
    using UpdaterToSendMeassage<T>::UpdaterToSendMeassage;

protected:
    void execUpdate(ModelSrv::ModelPart* part, T value, unsigned index) override;
    static void sendMessageToBulk();
};

// For names: each character is a parameter. All characters are sent, with 0 after the end of the text.
class KV_API StringUpdaterToSendMIDIMeassage : public UpdaterToSendMIDIMeassage<unsigned char> {
public:
    using UpdaterToSendMIDIMeassage::UpdaterToSendMIDIMeassage;

protected:
    void execCharUpdate(ModelSrv::ModelPart* part, const char* text, unsigned index) override;
};

// For effects. The type of an effect is sent as MSB and LSB, in one message when the LSB changes. So changes of the
// MSB, the type and the category send nothing themselves.
template <class Updater> class EffectUpdater : public Updater {
public:
    using Updater::Updater;

protected:
    void sendMidiMessage(ModelSrv::ModelPart* part, unsigned short value, unsigned index) override
    {
        enum { Msb, Lsb, Type, Category };
        if (index != Msb && index != Type && index != Category)
            Updater::sendMidiMessage(part, value, index);
    }
};

extern template class UpdaterToSendMeassage<unsigned char>;
extern template class UpdaterToSendMeassage<unsigned short>;
extern template class UpdaterToSendBulkMeassage<unsigned char>;
extern template class UpdaterToSendBulkMeassage<unsigned short>;
extern template class UpdaterToSendMIDIMeassage<unsigned char>;
extern template class UpdaterToSendMIDIMeassage<unsigned short>;

using EffectUpdaterToSendMeassage = EffectUpdater<UpdaterToSendMeassage<unsigned short>>;
using EffectUpdaterToSendBulkMeassage = EffectUpdater<UpdaterToSendBulkMeassage<unsigned short>>;

} // namespace CMA
