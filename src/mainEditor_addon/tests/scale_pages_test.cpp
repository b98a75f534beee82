#include <gtest/gtest.h>

#include "console/tests/framework.h"
#include "mainEditor_addon/element_pages/ElementScale.h"
#include "mainEditor_addon/tests/lit_point.h"
#include "widgets/graphs/CScaleGraph.h"
#include "widgets/value_fields/CPopupDial.h"

namespace {

struct ScalePage {
    const char* breakPoints;
    const char* offsetTexts;
    std::unique_ptr<CElementEditor> page;
};

} // namespace

TEST(ScalePages, LightTheBreakPointOfTheControlUnderThePointer)
{
    Framework framework;
    const ScalePage pages[] = {
        {"breakPoint%1", "textbreakPointLevel%1", std::make_unique<ElementFilterScale>(nullptr)},
        {"ampBreakPoint%1", "textAmpbreakPointLevel%1", std::make_unique<ElementAmplitudeScale>(nullptr)},
    };
    for (const auto& [breakPoints, offsetTexts, page] : pages) {
        page->setMemAPI(&framework.memory());
        page->setPartElement(2, 5);
        auto& graph = *page->findChild<CScaleGraph*>();
        for (const char* names : {breakPoints, offsetTexts})
            for (int point = 0; point < 4; ++point) {
                const QString name = QString(names).arg(point + 1);
                EXPECT_EQ(litPoint(graph, *page->findChild<QWidget*>(name)), point) << name.toStdString();
            }
    }
}
