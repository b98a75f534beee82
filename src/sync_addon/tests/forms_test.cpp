#include <gtest/gtest.h>

#include "console/tests/framework.h"
#include "support/form_checks.h"

#include "all_forms.h"

TEST(SyncForms, HoldTheirControlsAndFitTheirPictures)
{
    FOR_ALL_FORMS(CHECK_FORM)
    checkNamedPictures(QT_TESTCASE_SOURCEDIR);
}

TEST(SyncForms, NameValuesThatExist)
{
    Framework framework;
    QFrame settings;
    Ui::utility().setupUi(&settings);
    checkNamedValues(settings, framework.memory());
}
