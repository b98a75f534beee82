#include <QApplication>
#include <QSettings>

#include <gtest/gtest.h>

#include "support/temporary_home.h"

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
    return RUN_ALL_TESTS();
}
