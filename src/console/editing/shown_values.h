#pragma once

#include "com/api.h"
#include "console/name_map/named_values.h"

// What pages need of values: their texts, how widgets turn them, the part and element that a page is bound to, and
// whole blocks as bytes. The operations are those of the memory interface.
class KV_API ShownValues : public NamedValues {
public:
    // display_texts.cpp
    HRESULT MAPI_getDisplayStringForValue(short channel, int a, QString* text, QPixmap* picture, int value, int b,
                                          short element, short parameter) override;
    HRESULT partVoiceDisplayString(int part, QString* text) override;
    int effectParamAttribute(short element, short parameter, short channel, int index) override;
    bool MAPI_guideMode() override;
    KnobMode MAPI_knobMode() override;
    SliderMode MAPI_sliderMode() override;
    int MAPI_wheelMode() override;

    // edit_context.cpp
    HRESULT assignProxyChannel(TMemProxy* proxy, int elementOffset, int parameterOffset, short channel) override;
    HRESULT assignEditContext(QObject* root, int channel, int elementOffset, int parameterOffset) override;
    HRESULT assignElementContext(QObject* root, int element) override;
    HRESULT assignPartContext(QObject* root, int part) override;
    HRESULT assignPartElementContext(QObject* root, int part, int element) override;
    HRESULT assignPartElementContext2(QObject* root, int part, int element) override;

    // images.cpp
    HRESULT getMultiData(QByteArray* image) override;
    HRESULT setMultiData(const QByteArray& image) override;
    HRESULT getMultiPartData(QByteArray* image, int part) override;
    HRESULT setMultiPartData(const QByteArray& image, int part) override;
    HRESULT getPartVoiceParams(QByteArray* image, int part) override;
    HRESULT setPartVoiceParams(const QByteArray& image, int part) override;
    HRESULT getArpeggioData(QByteArray* image) override;
    HRESULT setArpeggioData(const QByteArray& image) override;
    HRESULT getArpeggioPartData(QByteArray* image, int part) override;
    HRESULT setArpeggioPartData(const QByteArray& image, int part) override;
    HRESULT getArpeggioPartData2(QByteArray* image, int part) override;
    HRESULT setArpeggioPartData2(const QByteArray& image, int part) override;
    HRESULT getPartVoiceData(QByteArray* image, int part) override;
    HRESULT setPartVoiceData(const QByteArray& image, int part) override;

private:
    std::optional<HRESULT> voiceCommonText(ValueAddress address, int part, int value, QString& text);
    void adjustText(QString& text, ValueAddress address, int channel, int value);
    bool showsNoteLengths(ValueAddress address, int channel);
    void assignTree(QObject& object, int channel, int elementOffset, int parameterOffset);
};
