#pragma once

#include <memory>

#include <QString>

#include "com/api.h"

class CEditor;
class ViewHost;

// The pages that the navigation trees offer, in the order of their entries.
enum class PageId {
    PartCommonGeneral,
    PartCommonArpeggiator,
    PartCommonControlSet,
    PartCommonLFO,
    PartCommonEffect,
    ElementOscillatorPitch,
    ElementFilterTypeFEG,
    ElementFilterScale,
    ElementAmplitudeLevelPanAEG,
    ElementAmplitudeScale,
    ElementLFOEQ,
    ElementAll,
    MultiCommonMasterFXEQ,
    MultiCommonControllerAssign,
    MultiCommonMicroTuning,
    MultiCommonEffect,
    MultiCommonMultiName,
    ADnBusEffect,
};

// Pages of parts are CPartEditors. The page has no memory interface yet.
KV_API std::unique_ptr<CEditor> makePage(PageId page, ViewHost* window);

QString pageClipboardType(PageId page); // empty for a page that cannot be copied
