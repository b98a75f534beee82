#include <QApplication>
#include <QSettings>
#include <QTest>

#include <gtest/gtest.h>

#include "support/temporary_home.h"

// Releases the mouse when a test ends with a button held. Otherwise, Qt would hold it in the next test, too.
class MouseRelease : public testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override
    {
        QWidget anywhere;
        for (const Qt::MouseButton button : {Qt::LeftButton, Qt::RightButton})
            if (QGuiApplication::mouseButtons().testFlag(button))
                QTest::mouseRelease(&anywhere, button);
    }
};

// Tests run without a display and in English. They neither read nor change the settings and documents of the user who
// runs them.
int main(int argc, char** argv)
{
    const TemporaryHome home;
    qputenv("LC_ALL", "C.UTF-8");
    qputenv("LANGUAGE", ""); // for messages of the system, this counts more than the locale
    if (qEnvironmentVariableIsEmpty("QT_QPA_PLATFORM"))
        qputenv("QT_QPA_PLATFORM", "offscreen");

    testing::InitGoogleTest(&argc, argv);
    QApplication application(argc, argv);
    testing::UnitTest::GetInstance()->listeners().Append(new MouseRelease);
    return RUN_ALL_TESTS();
}
