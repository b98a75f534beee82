#include "cma/foundation/model_updater_cma.h"

namespace CMA {

template <class T> void ModelUpdaterCma<T>::update(ModelSrv::ModelPart* part, T value, unsigned index)
{
    if (m_execEnabled)
        execUpdate(part, value, index);
    else
        UDebug::dumpDummy("Disable exec update.\n");
}

template <class T> void ModelUpdaterCma<T>::update(ModelSrv::ModelPart* part, const char* text, unsigned index)
{
    if (m_execEnabled)
        execCharUpdate(part, text, index);
    else
        UDebug::dumpDummy("Disable exec update.\n");
}

template <class T> bool ModelUpdaterCma<T>::isEnebleSendMidiMessage() const
{
    return m_sendMidiEnabled && !isReflectExecut() && m_output.groupId.isSending();
}

template <class T> bool ModelUpdaterCma<T>::isEnebleExecEditFlag() const
{
    const unsigned group = m_output.groupId.currentGroupId();
    return !isReflectExecut() && group != OutputGroup::FollowUp && group != OutputGroup::Answer;
}

template class ModelUpdaterCma<unsigned char>;
template class ModelUpdaterCma<unsigned short>;

} // namespace CMA
