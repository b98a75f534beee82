#include "mainEditor_addon/element_pages/ElementScale.h"

#include <algorithm>

#include "ui_ElementAmplitudeScale.h"
#include "ui_ElementFilterScale.h"

template <class Form>
ElementScale::ElementScale(ViewHost* window, Form form)
    : CElementEditor(window), m_spotlight([this](int point) { m_graph->setSpotlight(point); })
{
    keepWhenReplaced = false;
    form.setupUi(this);
    m_graph = findChild<CScaleGraph*>();
    addSpotlights();
}

// The names of the values end with the number of their point.
void ElementScale::addSpotlights()
{
    const auto fields = findChildren<CTextSlider*>();
    for (CPopupDial* dial : findChildren<CPopupDial*>()) {
        const QString& name = dial->namedAddress();
        const auto field = std::ranges::find(fields, name, &CTextSlider::namedAddress);
        m_spotlight.add(name.last(1).toInt() - 1, dial, *field);
    }
}

ElementFilterScale::ElementFilterScale(ViewHost* window) : ElementScale(window, Ui::ElementFilterScale()) {}

ElementAmplitudeScale::ElementAmplitudeScale(ViewHost* window) : ElementScale(window, Ui::ElementAmplitudeScale()) {}
