/*
 * Carries a value both ways between a slider and its proxy: showing sets the range before the
 * value, and storing reads the memory's answer back into the slider.
 */
#include "widgets/foundation/slider_value.h"

void showRequestedValue(QAbstractSlider& slider, TMemProxy& proxy, const Q_UINT8* data, int operation)
{
    {
        // A new range can clip the old value and emit valueChanged() too early, so this step is
        // silenced as ValueChanged, whatever the caller's operation is.
        const TMemSilentHelper silent(proxy.silentCounter, ProxyOperation::ValueChanged);
        slider.setRange(proxy.memApi->MAPI_getIndParamMin(proxy.element, proxy.parameter, proxy.channel, nullptr),
                        proxy.memApi->MAPI_getIndParamMax(proxy.element, proxy.parameter, proxy.channel, nullptr));
    }
    const int value = requestedValue(proxy, data, operation);
    const TMemSilentHelper silent(proxy.silentCounter, operation);
    // setValue() emits nothing for an equal value.
    if (value == slider.value())
        emit slider.valueChanged(value);
    else
        slider.setValue(value);
}

void storeSliderValue(QAbstractSlider& slider, TMemProxy& proxy)
{
    if (!isBound(proxy) || proxy.silentCounter != 0)
        return;
    storeValue(proxy, slider.value());
    slider.setValue(storedValue(proxy));
}
