#include <gtest/gtest.h>

#include <QTest>

#include "console/tests/framework.h"
#include "mainEditor_addon/page_base/CElementEditor.h"
#include "mainEditor_addon/page_base/spotlight.h"
#include "support/wait_until.h"
#include "widgets/buttons/COnOffButton.h"
#include "widgets/value_fields/CPopupDial.h"

namespace {

class ElementPage : public CElementEditor {
public:
    ElementPage() : CElementEditor(nullptr)
    {
        resize(200, 100);
        elementSwitch.setNamedAddress("FCkVoiceElementParam8/kElementAssign");
    }

    QWidget& veil() { return *findChild<QLabel*>(); }

    COnOffButton elementSwitch{this};
    int paints = 0;

protected:
    void paintEvent(QPaintEvent*) override { ++paints; }
};

void send(QObject& receiver, QEvent::Type type)
{
    QEvent event(type);
    QCoreApplication::sendEvent(&receiver, &event);
}

} // namespace

TEST(PageBase, KeepsItsElementWhenThePartChanges)
{
    Framework framework;
    ElementPage page;
    page.setMemAPI(&framework.memory());
    page.setPartElement(2, 3);
    const bool before = page.elementSwitch.isChecked();
    page.elementSwitch.setChecked(!before);

    page.setPart(5);
    EXPECT_TRUE(page.isBoundTo(5, 3));
    EXPECT_EQ(page.elementSwitch.isChecked(), before);
    page.setPart(2);
    EXPECT_EQ(page.elementSwitch.isChecked(), !before);
    page.setPartElement(2, 4);
    EXPECT_EQ(page.elementSwitch.isChecked(), before);
}

TEST(PageBase, IsPaintedOnceWhenTheLastLockEnds)
{
    QWidget window;
    ElementPage page;
    page.setParent(&window);
    window.show();
    ASSERT_TRUE(QTest::qWaitForWindowExposed(&window));
    QCoreApplication::processEvents();
    page.paints = 0;
    {
        const CEditorUpdateLock outer(page);
        {
            const CEditorUpdateLock inner(page);
            page.update();
        }
        letPass(50);
        EXPECT_EQ(page.paints, 0);
    }
    EXPECT_TRUE(waitUntil([&] { return page.paints > 0; }));
    letPass(50);
    EXPECT_EQ(page.paints, 1);

    page.lockUpdates();
    page.hide();
    page.show();
    EXPECT_TRUE(page.updatesEnabled());
}

TEST(PageBase, StaysCoveredInItsNewSize)
{
    ElementPage page;
    page.setPart(1);
    EXPECT_TRUE(page.veil().isHidden());
    page.cover(true);
    page.resize(300, 150);
    page.setPart(2);
    EXPECT_EQ(page.veil().geometry(), page.rect());
    EXPECT_EQ(page.childAt(10, 10), &page.veil());
    page.cover(false);
    page.setPart(3);
    EXPECT_TRUE(page.veil().isHidden());
}

TEST(Spotlight, FollowsThePointerUnlessAKnobStandsOpen)
{
    QList<int> shown;
    Spotlight spotlight([&](int point) { shown.append(point); });
    CPopupDial dials[2];
    QWidget texts[2];
    for (const int point : {0, 1})
        spotlight.add(point, &dials[point], &texts[point]);

    send(dials[0], QEvent::Enter);
    send(texts[0], QEvent::Enter);
    send(dials[0], QEvent::Leave);
    send(texts[1], QEvent::Enter); // the next one may be entered before the last one is left
    send(texts[0], QEvent::Leave);
    emit dials[0].popupOpened(&dials[0]);
    send(texts[1], QEvent::Leave);
    emit dials[0].popupClosed(&dials[0]);
    EXPECT_EQ(shown, QList({0, 1, 0, -1}));
}
