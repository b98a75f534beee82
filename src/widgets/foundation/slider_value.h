#pragma once

#include <QAbstractSlider>

#include "widgets/foundation/parameter_value.h"

// How a widget that is a QAbstractSlider shows and writes the value it is bound to. Pass the widget for both
// parameters, slider and proxy.

// Takes the range of the parameter and the value that process() is asked to show. The slider emits
// valueChanged() even if its value stays the same, because the value's text may have changed.
KV_API void showRequestedValue(QAbstractSlider& slider, TMemProxy& proxy, const Q_UINT8* data, int operation);

// Writes the slider's value. If the memory limits or refuses it, the slider shows the stored value.
KV_API void storeSliderValue(QAbstractSlider& slider, TMemProxy& proxy);
