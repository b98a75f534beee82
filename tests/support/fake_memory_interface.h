#pragma once

#include <limits>
#include <memory>
#include <vector>

#include <QByteArray>
#include <QList>
#include <QObject>
#include <QString>

#include "app_server/app_server.h"
#include "memapi/editor_interface.h"
#include "memapi/observer.h"

// The object behind MAPI_qself().
class FakeApplicationObject : public QObject {
    Q_OBJECT

public:
    explicit FakeApplicationObject(StdIMemAPI& memApi) : m_memApi(memApi) {}

public slots:
    void toggleBlinkOnOffState() { m_memApi.toggleBlinkState(); }

signals:
    void somethingHappened(int number);

private:
    StdIMemAPI& m_memApi;
};

// A memory interface over plain values that a test names itself:
//
//     FakeMemoryInterface memory;
//     memory.add("FEkMultiPartParam8/kVolume", {0, 127, 100}, 16);
//     dial.setNamedAddress("FEkMultiPartParam8/kVolume");
//     memory.bind(&dial, 3);                                       // to the value in channel 3
//     memory.setValue("FEkMultiPartParam8/kVolume", 90, 3);        // the dial follows
//     EXPECT_EQ(memory.writes.back().value, 80);                   // after the dial was turned
//
// Watchers are notified before a change returns, or by the observer task after it was started.
class FakeMemoryInterface : public ZebIMemAPI {
public:
    struct Range {
        int minimum = 0;
        int maximum = 127;
        int defaultValue = 0;
    };

    struct Write {
        TSingleBaseAddress address;
        int value = 0;
        unsigned int dirtyFlags = 0;
    };

    FakeMemoryInterface();
    ~FakeMemoryInterface() override;

    // Adds a parameter. Names with the same text before the "/" belong to one element, which numbers its parameters in
    // the order in which they are added. A parameter with one channel has the same value for every channel that a proxy
    // is bound to.
    TSingleBaseAddress add(const QString& name, Range range, int channels = 1);
    TSingleBaseAddress addText(const QString& name, const QString& text);

    int value(const QString& name, int channel = 0);
    void setValue(const QString& name, int value, int channel = 0); // as the device or another window sets it
    void bind(QObject* root, int channel = 0);                      // binds the object and all below it
    void startObserverTask();

    std::vector<Write> writes;                           // values that were written with MAPI_setIndParam
    QList<int> takeWrittenValues();                      // returns the values of these writes and forgets them
    int largestStored = std::numeric_limits<int>::max(); // replaces larger values that are written
    std::vector<Write> sentValues;                       // values for the device
    std::vector<QByteArray> undoSteps;                   // as streams of parameter records
    std::vector<QByteArray> sentMidi;
    std::vector<TMemProxy*> shownInformation; // one for each call; null: it was hidden
    TResponseHandler* responseHandler = nullptr;
    HRESULT midiResult = S_OK;
    bool refusesWrites = false;
    KnobMode knobMode{0};
    SliderMode sliderMode{1};
    int wheelMode = 0;

    HRESULT QueryInterface(const GUID& interfaceId, void** out) override;
    ULONG AddRef() override { return 1; }
    ULONG Release() override { return 1; }

    HRESULT MAPI_save4undo(TMemProxy* proxy) override;
    HRESULT MAPI_pushUndoObject(QBuffer* record) override;
    HRESULT MAPI_pairCopy(short, int, int, bool) override { return E_NOTIMPL; }
    HRESULT MAPI_pairBreak(short, int, int) override { return E_NOTIMPL; }
    short MAPI_getNumElements(LONG*) override { return static_cast<short>(m_elements.size()); }
    int MAPI_getNumParams(short element, LONG*) override;
    short MAPI_getNumChannels(short element, LONG*) override;
    HRESULT MAPI_getLibData(bool, int, short, short, unsigned char*, int, int*) override { return E_NOTIMPL; }
    HRESULT MAPI_setLibData(int, short, short, const unsigned char*, int, bool) override { return E_NOTIMPL; }
    HRESULT MAPI_getLibInfo(int, short, QObject**, TLibData*, bool, unsigned char) override { return E_NOTIMPL; }

    int MAPI_getIndParamDefault(short element, short parameter, short channel, bool, LONG*) override;
    int MAPI_getIndParamMin(short element, short parameter, short channel, LONG*) override;
    int MAPI_getIndParamMax(short element, short parameter, short channel, LONG*) override;
    int MAPI_getIndParam(short element, short parameter, short channel, bool, LONG*) override;
    HRESULT MAPI_setIndParam(short element, short parameter, short channel, int value, unsigned int dirtyFlags,
                             EPostAction action) override;
    unsigned int MAPI_dirtyAllFlags(LONG*) override { return ~0U; }
    unsigned int MAPI_lcdFlags(LONG*) override { return 0; }
    unsigned int MAPI_smFlags(LONG*) override { return 0; }

    HRESULT MAPI_parse(TCompleteAddress& result, const QString* namedAddress) override;
    HRESULT MAPI_assignServerChannel(TMemProxy* proxy, int channel) override;
    HRESULT MAPI_assignServer(QObject* root, int channel) override;

    HRESULT MAPI_setIncomingMidiMsgParamChangeHandle(TResponseHandler* handler) override;
    MemAPITask* MAPI_memApiTaskObject(LONG*) override { return m_task.get(); }
    HRESULT MAPI_writeMIDI(const unsigned char* bytes, int length) override;
    HRESULT MAPI_readMIDI(const void*, int, bool, bool) override { return E_NOTIMPL; }

    HRESULT MAPI_getIndParamDirectMemAPI(int& value, short element, short parameter, short channel) override;
    HRESULT MAPI_getElementDirty(short, unsigned int) override { return E_FAIL; }
    HRESULT MAPI_getIndParamDirty(short, short, short, unsigned int, bool) override { return E_FAIL; }
    int MAPI_getIndFloatParam(int, float value, int) override { return static_cast<int>(value); }
    HRESULT MAPI_getDisplayStringForValue(short, int, QString* text, QPixmap*, int value, int, short, short) override;
    int MAPI_frequency(LONG*) override { return 44100; }
    HRESULT MAPI_faderConvertLinearToNonLinear(int&, short, short, int) override { return E_NOTIMPL; }
    HRESULT MAPI_faderConvertNonLinearToLinear(int&, short, short, int) override { return E_NOTIMPL; }
    IUnknown* MAPI_xtndInterface(LONG*) override { return nullptr; }
    HRESULT MAPI_translateSymbolicNames(TSymbolQuery*) override { return E_NOTIMPL; }
    int MAPI_maxAllChannels(LONG*) override { return 16; }
    HRESULT MAPI_postParamChangeMIDImsg(short element, short parameter, short channel, int value) override;
    bool MAPI_identicalElements(short, short parameter, short otherParameter, LONG*) override;
    HRESULT MAPI_showInformation(TMemProxy* proxy) override;
    HRESULT MAPI_hideInformation(TMemProxy* proxy) override;
    KnobMode MAPI_knobMode() override { return knobMode; }
    SliderMode MAPI_sliderMode() override { return sliderMode; }
    int MAPI_wheelMode() override { return wheelMode; }

    bool MAPI_isStringParam(short element, short parameter, short channel) override;
    HRESULT MAPI_getStringParam(short element, short parameter, short channel, QString& text) override;
    HRESULT MAPI_setStringParam(short element, short parameter, short channel, const QString& text) override;

private:
    struct Parameter {
        QString name;
        Range range;
        std::vector<int> values; // by channel
        QString text;
        bool isText = false;
    };

    struct Element {
        QString name;
        std::vector<Parameter> parameters;
    };

    Parameter& parameterAt(short element, short parameter);
    int& valueAt(short element, short parameter, short channel);
    TSingleBaseAddress addressOf(const QString& name) const; // element -1 if there is no such name
    void tellWatchers(const TSingleBaseAddress& address);

    CAppServer* m_server;
    std::vector<Element> m_elements;
    std::unique_ptr<MemAPITask> m_task;
};
