#include "support/fake_memory_interface.h"

#include <algorithm>
#include <utility>

#include <QBuffer>
#include <QDataStream>

#include "memapi/mem_proxy.h"

namespace {

constexpr short RequestedChannel = -2; // in a parsed address: replaced by the channel that is asked for

} // namespace

FakeMemoryInterface::FakeMemoryInterface() : m_server(CAppServer::Instance())
{
    initialize();
    setApplicationObject(new FakeApplicationObject(*this));
    m_task = std::make_unique<MemAPITask>(this);
}

FakeMemoryInterface::~FakeMemoryInterface()
{
    MAPI_closingDown(true);
    m_task->requestTermination();
    m_task->wait();
    terminate();
    m_server->release();
}

void FakeMemoryInterface::startObserverTask()
{
    m_task->start();
}

IMemAPI::TSingleBaseAddress FakeMemoryInterface::add(const QString& name, Range range, int channels)
{
    const QString elementName = name.section('/', 0, 0);
    auto element = std::ranges::find(m_elements, elementName, &Element::name);
    if (element == m_elements.end())
        element = m_elements.insert(element, Element{elementName, {}});
    element->parameters.push_back({name, range, std::vector(channels, range.defaultValue), {}, false});
    return addressOf(name);
}

IMemAPI::TSingleBaseAddress FakeMemoryInterface::addText(const QString& name, const QString& text)
{
    const TSingleBaseAddress address = add(name, {});
    Parameter& parameter = parameterAt(address.element, address.parameter);
    parameter.text = text;
    parameter.isText = true;
    return address;
}

IMemAPI::TSingleBaseAddress FakeMemoryInterface::addressOf(const QString& name) const
{
    for (std::size_t element = 0; element < m_elements.size(); ++element) {
        const auto& parameters = m_elements[element].parameters;
        const auto found = std::ranges::find(parameters, name, &Parameter::name);
        if (found != parameters.end())
            return {static_cast<short>(element), 0, static_cast<short>(found - parameters.begin())};
    }
    return {};
}

// An address that no test has added is a fault of the tested code.
FakeMemoryInterface::Parameter& FakeMemoryInterface::parameterAt(short element, short parameter)
{
    return m_elements.at(element).parameters.at(parameter);
}

int& FakeMemoryInterface::valueAt(short element, short parameter, short channel)
{
    return parameterAt(element, parameter).values.at(channel);
}

int FakeMemoryInterface::value(const QString& name, int channel)
{
    const TSingleBaseAddress address = addressOf(name);
    return valueAt(address.element, address.parameter, static_cast<short>(channel));
}

void FakeMemoryInterface::setValue(const QString& name, int value, int channel)
{
    TSingleBaseAddress address = addressOf(name);
    address.channel = static_cast<short>(channel);
    valueAt(address.element, address.parameter, address.channel) = value;
    tellWatchers(address);
}

void FakeMemoryInterface::tellWatchers(const TSingleBaseAddress& address)
{
    if (m_task->isRunning())
        noteChange(address.element, address.parameter, address.channel);
    else
        m_task->alertProxy(address.element, address.parameter, address.channel);
}

void FakeMemoryInterface::bind(QObject* root, int channel)
{
    MAPI_assignServer(root, channel);
}

HRESULT FakeMemoryInterface::MAPI_parse(TCompleteAddress& result, const QString* namedAddress)
{
    result.entries.clear();
    for (const QString& name : namedAddress->split(';')) {
        const TSingleBaseAddress address = addressOf(name);
        if (address.element < 0)
            continue;
        const auto channels = static_cast<short>(parameterAt(address.element, address.parameter).values.size());
        const short channel = channels == 1 ? short{0} : RequestedChannel;
        result.entries.push_back({{address.element, channel, address.parameter}, 0, channels});
    }
    return result.entries.empty() ? E_FAIL : S_OK;
}

HRESULT FakeMemoryInterface::MAPI_assignServerChannel(TMemProxy* proxy, int channel)
{
    proxy->disconnectMemAPI();
    proxy->memApi = this;
    if (proxy->namedAddress().isEmpty()) {
        proxy->attached = proxy->memAPIReady();
    } else {
        MAPI_parse(proxy->parsedAddress, &proxy->namedAddress());
        for (const TSingleAddress& entry : proxy->parsedAddress.entries) {
            if (entry.channel == RequestedChannel && channel >= entry.channelCount)
                continue;
            static_cast<TSingleAddress&>(*proxy) = entry;
            if (entry.channel == RequestedChannel)
                proxy->channel = static_cast<short>(channel);
            proxy->attached = true;
            break;
        }
    }
    proxy->applyConnection(channel);
    if (proxy->attached)
        proxy->process(nullptr, ProxyOperation::ValueChanged, 0);
    return S_OK;
}

HRESULT FakeMemoryInterface::MAPI_assignServer(QObject* root, int channel)
{
    const QObjectList children = root->children();
    for (QObject* child : children)
        MAPI_assignServer(child, channel);
    if (auto* proxy = dynamic_cast<TMemProxy*>(root)) {
        const TMemSilentHelper silent(proxy->silentCounter, ProxyOperation::ValueChanged);
        MAPI_assignServerChannel(proxy, channel);
    }
    return S_OK;
}

HRESULT FakeMemoryInterface::QueryInterface(const GUID& interfaceId, void** out)
{
    const bool known = interfaceId == IID_IMemAPI || interfaceId == IID_IUnknown;
    *out = known ? static_cast<IMemAPI*>(this) : nullptr;
    return known ? S_OK : E_NOINTERFACE;
}

HRESULT FakeMemoryInterface::MAPI_save4undo(TMemProxy* proxy)
{
    if (!proxy)
        return E_FAIL;
    QByteArray records;
    QDataStream stream(&records, QIODevice::WriteOnly);
    proxy->copyParameters(stream, 0);
    undoSteps.push_back(records);
    return S_OK;
}

HRESULT FakeMemoryInterface::MAPI_pushUndoObject(QBuffer* record)
{
    undoSteps.push_back(record->data());
    delete record;
    return S_OK;
}

int FakeMemoryInterface::MAPI_getNumParams(short element, LONG*)
{
    return static_cast<int>(m_elements.at(element).parameters.size());
}

short FakeMemoryInterface::MAPI_getNumChannels(short element, LONG*)
{
    std::size_t channels = 0;
    for (const Parameter& parameter : m_elements.at(element).parameters)
        channels = std::max(channels, parameter.values.size());
    return static_cast<short>(channels);
}

int FakeMemoryInterface::MAPI_getIndParamDefault(short element, short parameter, short, bool, LONG*)
{
    return parameterAt(element, parameter).range.defaultValue;
}

int FakeMemoryInterface::MAPI_getIndParamMin(short element, short parameter, short, LONG*)
{
    return parameterAt(element, parameter).range.minimum;
}

int FakeMemoryInterface::MAPI_getIndParamMax(short element, short parameter, short, LONG*)
{
    return parameterAt(element, parameter).range.maximum;
}

int FakeMemoryInterface::MAPI_getIndParam(short element, short parameter, short channel, bool, LONG*)
{
    return valueAt(element, parameter, channel);
}

HRESULT FakeMemoryInterface::MAPI_getIndParamDirectMemAPI(int& value, short element, short parameter, short channel)
{
    value = valueAt(element, parameter, channel);
    return S_OK;
}

HRESULT FakeMemoryInterface::MAPI_setIndParam(short element, short parameter, short channel, int value,
                                              unsigned int dirtyFlags, EPostAction)
{
    if (refusesWrites)
        return E_FAIL;
    const TSingleBaseAddress address{element, channel, parameter};
    writes.push_back({address, value, dirtyFlags});
    valueAt(element, parameter, channel) = std::min(value, largestStored);
    tellWatchers(address);
    return S_OK;
}

QList<int> FakeMemoryInterface::takeWrittenValues()
{
    QList<int> values;
    for (const Write& write : std::exchange(writes, {}))
        values.append(write.value);
    return values;
}

HRESULT FakeMemoryInterface::MAPI_setIncomingMidiMsgParamChangeHandle(TResponseHandler* handler)
{
    responseHandler = handler;
    return S_OK;
}

HRESULT FakeMemoryInterface::MAPI_writeMIDI(const unsigned char* bytes, int length)
{
    sentMidi.emplace_back(reinterpret_cast<const char*>(bytes), length);
    return midiResult;
}

HRESULT FakeMemoryInterface::MAPI_postParamChangeMIDImsg(short element, short parameter, short channel, int value)
{
    sentValues.push_back({{element, channel, parameter}, value, 0});
    return S_OK;
}

HRESULT FakeMemoryInterface::MAPI_getDisplayStringForValue(short, int, QString* text, QPixmap*, int value, int, short,
                                                           short)
{
    *text = QString::number(value);
    return S_OK;
}

bool FakeMemoryInterface::MAPI_identicalElements(short, short parameter, short otherParameter, LONG*)
{
    return parameter == otherParameter;
}

HRESULT FakeMemoryInterface::MAPI_showInformation(TMemProxy* proxy)
{
    shownInformation.push_back(proxy);
    return S_OK;
}

HRESULT FakeMemoryInterface::MAPI_hideInformation(TMemProxy*)
{
    shownInformation.push_back(nullptr);
    return S_OK;
}

bool FakeMemoryInterface::MAPI_isStringParam(short element, short parameter, short)
{
    return parameterAt(element, parameter).isText;
}

HRESULT FakeMemoryInterface::MAPI_getStringParam(short element, short parameter, short, QString& text)
{
    text = parameterAt(element, parameter).text;
    return S_OK;
}

HRESULT FakeMemoryInterface::MAPI_setStringParam(short element, short parameter, short channel, const QString& text)
{
    parameterAt(element, parameter).text = text;
    tellWatchers({element, channel, parameter});
    return S_OK;
}
