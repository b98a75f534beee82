#pragma once

#include <memory>
#include <optional>
#include <span>

#include "memapi/editor_interface.h"
#include "model_service/named_leaf.h"

class ModelServiceAssistant;
class ModelServiceQObject;
class ParameterValue;

// The memory interface over a device model: it finds values by name and address, reads, sets and watches them, and
// shows them as texts. The framework's interface derives from it and adds what is particular to this device.
//
// An address belongs to a value of the device model (a block and a place in it), which the assistant reads and sets,
// or to a value that the interface holds itself, such as the editor's state. Addresses that are not registered fail
// harmlessly.
class KV_API ModelServiceMemory : public ZebIMemAPI {
public:
    ModelServiceMemory();
    ~ModelServiceMemory() override;
    HRESULT initialize() override;
    HRESULT terminate() override;

    ModelServiceAssistant* modelAssistant() const { return m_assistant.get(); }

    // Registration. A name is known as its group, "/" and the name itself.
    void addAssistantMap(const QString& group, const QString& name, short element, short parameter, short channel,
                         ModelSrv::ModelPart* block, int leaf);
    // The same for all parameters of a block: addGroupNames() once, then addBlockMap() for each channel.
    void addGroupNames(const QString& group, std::span<const NamedLeaf> leaves, short element);
    void addGroupLike(const QString& known, const QString& group, short element); // with the names of a known group
    void addBlockMap(std::span<const NamedLeaf> leaves, short element, short channel, ModelSrv::ModelPart* block);
    // A name for the same parameter of every element or channel. The two signs in front of the name say which one.
    void addNamedAddressMap(const QString& group, const QString& name, short element, short parameter);
    void addInsideValMap(const QString& group, const QString& name, short element, short parameter, short channel,
                         int minimum, int maximum, int defaultValue);
    void addInsideVal(short element, short parameter, short channel, int minimum, int maximum, int defaultValue);
    using ValueName = QString (*)(int value);
    void addInsideValNameMap(short element, short parameter, ValueName name);
    void addParamNameMap(short element, short parameter, const QString& name);
    void addIndexUsedMap(short element, short parameter, short channel);   // the value list has gaps
    void addForceUpdateMap(short element, short parameter, short channel); // writing an equal value counts, too

    void assignServerInit(TMemProxy* proxy);
    // First and last step of binding a widget tree: mode 0 lets go of the old addresses, mode 1 delivers the values.
    void assignServerChannel(int mode, QObject* root, int channel);

    short MAPI_getNumElements(LONG* status) override;
    int MAPI_getNumParams(short element, LONG* status) override;
    short MAPI_getNumChannels(short element, LONG* status) override;
    int MAPI_getIndParamDefault(short element, short parameter, short channel, bool alternative, LONG* status) override;
    int MAPI_getIndParamMin(short element, short parameter, short channel, LONG* status) override;
    int MAPI_getIndParamMax(short element, short parameter, short channel, LONG* status) override;
    int MAPI_getIndParam(short element, short parameter, short channel, bool flag, LONG* status) override;
    HRESULT MAPI_setIndParam(short element, short parameter, short channel, int value, unsigned int dirtyFlags,
                             EPostAction action) override;
    HRESULT MAPI_getIndParamDirectMemAPI(int& value, short element, short parameter, short channel) override;
    unsigned int MAPI_dirtyAllFlags(LONG* status) override;
    bool MAPI_identicalElements(short element, short parameter, short otherParameter, LONG* status) override;

    HRESULT MAPI_parse(TCompleteAddress& result, const QString* namedAddress) override;
    HRESULT MAPI_assignServerChannel(TMemProxy* proxy, int channel) override;
    HRESULT MAPI_assignServer(QObject* root, int channel) override;

    HRESULT MAPI_getDisplayStringForValue(short channel, int a, QString* text, QPixmap* picture, int value, int b,
                                          short element, short parameter) override;
    int MAPI_getIndFloatParam(int a, float value, int b) override;
    HRESULT MAPI_setIncomingMidiMsgParamChangeHandle(TResponseHandler* handler) override;
    MemAPITask* MAPI_memApiTaskObject(LONG* status) override;
    HRESULT MAPI_showInformation(TMemProxy* proxy) override;
    HRESULT MAPI_hideInformation(TMemProxy* proxy) override;

    HRESULT MAPI_setUpdatesEnabled(bool enabled) override;
    bool MAPI_isUpdatesEnabled() override;
    HRESULT MAPI_getParamName(short element, short parameter, short channel, QString& name, bool& hasName) override;
    HRESULT MAPI_getParamPath(short element, short parameter, short channel, QString& path) override;
    bool MAPI_isStringParam(short element, short parameter, short channel) override;
    HRESULT MAPI_getStringParam(short element, short parameter, short channel, QString& text) override;
    HRESULT MAPI_setStringParam(short element, short parameter, short channel, const QString& text) override;
    HRESULT MAPI_getRawStringForValue(short element, short parameter, short channel, int value,
                                      std::string* text) override;

    void updateLeaf(ModelSrv::ModelPart* block, int leaf) override;
    void updateInside(short element, short parameter, short channel) override;
    void refreshLeaf(ModelSrv::ModelPart* block) override;
    HRESULT getParamInfo(TParamInfo& record) override;
    HRESULT setParamInfo(const TParamInfo& record) override;
    TMemLeaf leafFromAddress(short element, short parameter, short channel) override;
    bool addressFromLeaf(const TMemLeaf& leaf, TSingleBaseAddress& address) override;

    // Not offered. Changes are noted one by one here (noteChange), so that there are no dirty flags to ask for.
    HRESULT MAPI_pairCopy(short, int, int, bool) override { return E_NOTIMPL; }
    HRESULT MAPI_pairBreak(short, int, int) override { return E_NOTIMPL; }
    HRESULT MAPI_getLibData(bool, int, short, short, unsigned char*, int, int*) override { return E_NOTIMPL; }
    HRESULT MAPI_setLibData(int, short, short, const unsigned char*, int, bool) override { return E_NOTIMPL; }
    HRESULT MAPI_getLibInfo(int, short, QObject**, TLibData*, bool, unsigned char) override { return E_NOTIMPL; }
    unsigned int MAPI_lcdFlags(LONG*) override { return 0; }
    unsigned int MAPI_smFlags(LONG*) override { return 0; }
    HRESULT MAPI_getElementDirty(short, unsigned int) override { return E_FAIL; }
    HRESULT MAPI_getIndParamDirty(short, short, short, unsigned int, bool) override { return E_FAIL; }
    HRESULT MAPI_postParamChangeMIDImsg(short, short, short, int) override { return E_NOTIMPL; }
    HRESULT MAPI_readMIDI(const void*, int, bool, bool) override { return E_NOTIMPL; }
    int MAPI_frequency(LONG*) override { return 44100; }
    HRESULT MAPI_faderConvertLinearToNonLinear(int&, short, short, int) override { return E_NOTIMPL; }
    HRESULT MAPI_faderConvertNonLinearToLinear(int&, short, short, int) override { return E_NOTIMPL; }
    IUnknown* MAPI_xtndInterface(LONG*) override { return nullptr; }
    HRESULT MAPI_translateSymbolicNames(TSymbolQuery*) override { return E_NOTIMPL; }
    int MAPI_maxAllChannels(LONG*) override { return 16; }

protected:
    static std::string deviceText(const QString& text); // with "?" for characters that the device can't show
    void setModelAssistant(std::unique_ptr<ModelServiceAssistant> assistant);
    void setServiceObject(ModelServiceQObject* object); // becomes MAPI_qself(); terminate() deletes it

private:
    struct State;

    template <class Value> static Value answer(LONG* status, HRESULT result, Value value)
    {
        if (status)
            *status = result;
        return value;
    }

    std::optional<ParameterValue> valueAt(short element, short parameter, short channel);
    int readValue(short element, short parameter, short channel, LONG* status, int (ParameterValue::*read)() const);
    void tellWatchers(const TSingleBaseAddress& address); // at once, or when paused updates go on

    std::unique_ptr<State> m_state;
    std::unique_ptr<ModelServiceAssistant> m_assistant;
    ModelServiceQObject* m_serviceObject = nullptr;
};
