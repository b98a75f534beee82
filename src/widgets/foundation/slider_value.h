#pragma once

#include <QAbstractSlider>

#include "widgets/foundation/parameter_value.h"

// How a widget that is a QAbstractSlider shows and writes the value it is bound to. It passes itself twice.

// Takes the range of the parameter and the value that process() is asked to show. The slider emits
// valueChanged() even if its value stays the same, because the text for it may be another now.
KV_API void showRequestedValue(QAbstractSlider& slider, TMemProxy& proxy, const Q_UINT8* data, int operation);

// Writes the slider's value, and takes back what the memory made of it.
KV_API void storeSliderValue(QAbstractSlider& slider, TMemProxy& proxy);
