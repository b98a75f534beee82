#include "console/frame/editor_memory.h"

HRESULT EditorMemory::MAPI_getDisplayStringForValue(short element, int a, QString* text, QPixmap* picture, int value,
                                                    int b, short group, short parameter)
{
    return ModelServiceMemory::MAPI_getDisplayStringForValue(element, a, text, picture, value, b, group, parameter);
}

int EditorMemory::effectParamAttribute(short, short, short, int)
{
    return 0;
}

bool EditorMemory::MAPI_guideMode()
{
    return ModelServiceMemory::MAPI_guideMode();
}

IMemAPI::KnobMode EditorMemory::MAPI_knobMode()
{
    return ModelServiceMemory::MAPI_knobMode();
}

IMemAPI::SliderMode EditorMemory::MAPI_sliderMode()
{
    return ModelServiceMemory::MAPI_sliderMode();
}

int EditorMemory::MAPI_wheelMode()
{
    return 0;
}
