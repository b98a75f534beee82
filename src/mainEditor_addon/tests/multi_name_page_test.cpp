#include <gtest/gtest.h>

#include <QTest>

#include "console/tests/simulated_device.h"
#include "mainEditor_addon/multi_pages/MultiCommonMultiName.h"
#include "widgets/value_fields/CNameEditor.h"

TEST(MultiNamePage, ShowsAndChangesTheName)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    const auto storedName = [&] {
        constexpr ValueAddress address("kMultiCommonName/kName");
        QString name;
        memory.MAPI_getStringParam(address.element, address.parameter, 0, name);
        return name;
    };
    MultiCommonMultiName page(nullptr);
    page.setMemAPI(&memory);
    auto& field = *page.findChild<CNameEditor*>();
    page.show();
    page.activateWindow();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&page));
    field.setFocus();

    field.selectAll();
    QTest::keyClicks(&field, "  Night Train to the Coast");
    QTest::keyClick(&field, Qt::Key_Return);
    EXPECT_EQ(field.text(), "Night Train to the");
    EXPECT_EQ(storedName().trimmed(), "Night Train to the");

    MultiCommonMultiName openedLater(nullptr);
    openedLater.setMemAPI(&memory);
    EXPECT_EQ(openedLater.findChild<CNameEditor*>()->text(), "Night Train to the");
}
