/*
 * Implements the memory interface on top of ZebIMemAPI with fixed answers. Starting, ending and
 * the service object are passed on to the base class, while the map, update and parameter calls
 * change nothing, and those with a result return a zero value. The object owns its assistant from
 * setModelAssistant() until terminate() or its own destruction.
 */
#include "model_service/model_service_memory.h"

#include "model_service/model_service_assistant.h"
#include "model_service/model_service_qobject.h"

// Defined here, so other files need no more than the name. The constructor and destructor must
// stay below this line, because unique_ptr can create and delete only a complete type.
struct ModelServiceMemory::Tables {};

ModelServiceMemory::ModelServiceMemory() : m_tables(std::make_unique<Tables>()) {}
ModelServiceMemory::~ModelServiceMemory() = default;

HRESULT ModelServiceMemory::initialize()
{
    return ZebIMemAPI::initialize();
}

HRESULT ModelServiceMemory::terminate()
{
    // The assistant is deleted before the base class ends. On a second call the pointer is already
    // null and reset() does nothing.
    m_assistant.reset();
    return ZebIMemAPI::terminate();
}

void ModelServiceMemory::setServiceObject(ModelServiceQObject* object)
{
    // This class and the base class each get the pointer, so a change has to go through here to
    // reach both.
    m_serviceObject = object;
    setApplicationObject(object);
}

void ModelServiceMemory::addAssistantMap(const QString&, const QString&, short, short, short, ModelSrv::ModelPart*, int)
{
}

void ModelServiceMemory::addNamedAddressMap(const QString&, const QString&, short, short) {}

void ModelServiceMemory::addInsideValMap(const QString&, const QString&, short, short, short, int, int, int) {}

void ModelServiceMemory::addInsideValNameMap(short, short, ValueName) {}

void ModelServiceMemory::addParamNameMap(short, short, const QString&) {}

void ModelServiceMemory::addIndexUsedMap(short, short, short) {}

void ModelServiceMemory::addForceUpdateMap(short, short, short) {}

void ModelServiceMemory::assignServerInit(TMemProxy*) {}

void ModelServiceMemory::assignServerChannel(int, QObject*, int) {}

void ModelServiceMemory::forgetLastAddress() {}

// {} gives 0 for the numeric results here and below. The LONG pointer is not written, so it may be
// null and its target must not be read as an answer.
short ModelServiceMemory::MAPI_getNumElements(LONG*)
{
    return {};
}

int ModelServiceMemory::MAPI_getNumParams(short, LONG*)
{
    return {};
}

short ModelServiceMemory::MAPI_getNumChannels(short, LONG*)
{
    return {};
}

int ModelServiceMemory::MAPI_getIndParamDefault(short, short, short, bool, LONG*)
{
    return {};
}

int ModelServiceMemory::MAPI_getIndParamMin(short, short, short, LONG*)
{
    return {};
}

int ModelServiceMemory::MAPI_getIndParamMax(short, short, short, LONG*)
{
    return {};
}

int ModelServiceMemory::MAPI_getIndParam(short, short, short, bool, LONG*)
{
    return {};
}

// {} makes the HRESULT 0, the value of S_OK. That code from these functions therefore doesn't mean
// that a value was stored or filled in.
HRESULT ModelServiceMemory::MAPI_setIndParam(short, short, short, int, unsigned int, EPostAction)
{
    return {};
}

HRESULT ModelServiceMemory::MAPI_getIndParamDirectMemAPI(int&, short, short, short)
{
    return {};
}

unsigned int ModelServiceMemory::MAPI_dirtyAllFlags(LONG*)
{
    return {};
}

bool ModelServiceMemory::MAPI_identicalElements(short, short, short, LONG*)
{
    return {};
}

HRESULT ModelServiceMemory::MAPI_parse(TCompleteAddress&, const QString*)
{
    return {};
}

HRESULT ModelServiceMemory::MAPI_assignServerChannel(TMemProxy*, int)
{
    return {};
}

HRESULT ModelServiceMemory::MAPI_assignServer(QObject*, int)
{
    return {};
}

HRESULT ModelServiceMemory::MAPI_getDisplayStringForValue(short, int, QString*, QPixmap*, int, int, short, short)
{
    return {};
}

int ModelServiceMemory::MAPI_getIndFloatParam(int, float, int)
{
    return {};
}

HRESULT ModelServiceMemory::MAPI_setIncomingMidiMsgParamChangeHandle(TResponseHandler*)
{
    return {};
}

// {} is a null pointer here, so callers must test it before use.
MemAPITask* ModelServiceMemory::MAPI_memApiTaskObject(LONG*)
{
    return {};
}

HRESULT ModelServiceMemory::MAPI_showInformation(TMemProxy*)
{
    return {};
}

HRESULT ModelServiceMemory::MAPI_hideInformation(TMemProxy*)
{
    return {};
}

HRESULT ModelServiceMemory::MAPI_setUpdatesEnabled(bool)
{
    return {};
}

bool ModelServiceMemory::MAPI_isUpdatesEnabled()
{
    return {};
}

HRESULT ModelServiceMemory::MAPI_getParamName(short, short, short, QString&, bool&)
{
    return {};
}

HRESULT ModelServiceMemory::MAPI_getParamPath(short, short, short, QString&)
{
    return {};
}

bool ModelServiceMemory::MAPI_isStringParam(short, short, short)
{
    return {};
}

HRESULT ModelServiceMemory::MAPI_getStringParam(short, short, short, QString&)
{
    return {};
}

HRESULT ModelServiceMemory::MAPI_setStringParam(short, short, short, const QString&)
{
    return {};
}

HRESULT ModelServiceMemory::MAPI_getRawStringForValue(short, short, short, int, std::string*)
{
    return {};
}

void ModelServiceMemory::updateLeaf(ModelSrv::ModelPart*, int) {}

void ModelServiceMemory::updateInside(short, short, short) {}

void ModelServiceMemory::refreshLeaf(ModelSrv::ModelPart*) {}

HRESULT ModelServiceMemory::getParamInfo(TParamInfo&)
{
    return {};
}

HRESULT ModelServiceMemory::setParamInfo(const TParamInfo&)
{
    return {};
}

TMemLeaf ModelServiceMemory::leafFromAddress(short, short, short)
{
    return {};
}

// The result is false, and the address keeps what the caller put in.
bool ModelServiceMemory::addressFromLeaf(const TMemLeaf&, TSingleBaseAddress&)
{
    return {};
}

void ModelServiceMemory::setModelAssistant(std::unique_ptr<ModelServiceAssistant> assistant)
{
    // Takes ownership. The assignment deletes an earlier assistant, and a null argument leaves
    // none.
    m_assistant = std::move(assistant);
}
