#pragma once

#include "mainEditor_addon/page_base/CElementEditor.h"
#include "mainEditor_addon/page_base/spotlight.h"

class CScaleGraph;

// How something of an element changes along the keyboard: four keys, each with an offset.
class KV_API ElementScale : public CElementEditor {
    Q_OBJECT

protected:
    template <class Form> ElementScale(ViewHost* window, Form form);

private:
    void addSpotlights();

    CScaleGraph* m_graph = nullptr;
    Spotlight m_spotlight;
};

class KV_API ElementFilterScale : public ElementScale {
    Q_OBJECT

public:
    explicit ElementFilterScale(ViewHost* window);
};

class KV_API ElementAmplitudeScale : public ElementScale {
    Q_OBJECT

public:
    explicit ElementAmplitudeScale(ViewHost* window);
};
