#include "model_service/model_service_qobject.h"

#include "model_service/model_service_memory.h"

void ModelServiceQObject::toggleBlinkOnOffState()
{
    m_memory.toggleBlinkState();
}
