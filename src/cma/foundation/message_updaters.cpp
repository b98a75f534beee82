#include "cma/foundation/message_updaters.h"

#include <cstring>

namespace CMA {

template <class T> void UpdaterToSendMeassage<T>::execUpdate(ModelSrv::ModelPart* part, T value, unsigned index)
{
    if (this->isEnebleSendMidiMessage())
        sendMidiMessage(part, value, index);
    else
        UDebug::dumpDummy("Disable send midi.\n");
    if (this->isEnebleExecEditFlag())
        execEditFlag(part, index);
}

template <class T> void UpdaterToSendMeassage<T>::sendMidiMessage(ModelSrv::ModelPart* part, T value, unsigned index)
{
    OutputControl& output = this->output();
    if (!output.deviceId.isDeviceNumberOn() || !output.bridge.hearsCommonMessages())
        return;
    const StmcSrv::StateType state = output.generalState.currentState();
    m_specification.prepareMessage(part, state);
    if (!m_specification.isCommand(state, index))
        return;

    sendMidiMessageIntroduction(part);
    output.message.setHeader(ParameterChange | output.deviceId.sysExDeviceNumber(),
                             m_specification.getAddressHigh(state, index), m_specification.getAddressMid(state, index),
                             m_specification.getAddressLow(state, index));
    m_specification.setMessageData(state, index, output.message,
                                   m_specification.convertValue(part, state, index, value));
    output.message.setFooter(CommonMessage);
    output.bridge.sendMIDICommonMessage(output.message);
}

template <class T> void UpdaterToSendBulkMeassage<T>::execUpdate(ModelSrv::ModelPart* part, T value, unsigned index)
{
    if (!this->isTgiBulkExecut())
        UpdaterToSendMeassage<T>::execUpdate(part, value, index);
}

template <class T> void UpdaterToSendMIDIMeassage<T>::execUpdate(ModelSrv::ModelPart* part, T value, unsigned index)
{
    if (this->isTgiBulkExecut())
        sendMessageToBulk();
    else
        UpdaterToSendMeassage<T>::execUpdate(part, value, index);
}

template <class T> void UpdaterToSendMIDIMeassage<T>::sendMessageToBulk()
{
    UDebug::dumpDummy("... This parameter is only MIDI transmission. \n");
}

void StringUpdaterToSendMIDIMeassage::execCharUpdate(ModelSrv::ModelPart* part, const char* text, unsigned index)
{
    if (isTgiBulkExecut())
        return sendMessageToBulk();
    if (isEnebleSendMidiMessage()) {
        const std::size_t length = std::strlen(text);
        for (unsigned i = 0; i < specification().getParamSum(); ++i)
            sendMidiMessage(part, i < length ? text[i] : 0, i);
    } else {
        UDebug::dumpDummy("Disable send midi.\n");
    }
    if (isEnebleExecEditFlag())
        execEditFlag(part, index);
}

template class UpdaterToSendMeassage<unsigned char>;
template class UpdaterToSendMeassage<unsigned short>;
template class UpdaterToSendBulkMeassage<unsigned char>;
template class UpdaterToSendBulkMeassage<unsigned short>;
template class UpdaterToSendMIDIMeassage<unsigned char>;
template class UpdaterToSendMIDIMeassage<unsigned short>;

} // namespace CMA
