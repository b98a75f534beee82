#include <gtest/gtest.h>

#include "console/tests/framework.h"
#include "support/form_checks.h"

#include "ui_bulkDialog.h"
#include "ui_initMixing.h"
#include "ui_initPart.h"
#include "ui_setup.h"
#include "ui_setupUpper.h"
#include "ui_syncBar.h"
#include "ui_syncDialog.h"
#include "ui_utility.h"

TEST(SyncForms, HoldTheirControlsAndFitTheirPictures)
{
    checkForm<Ui::bulkDialog>();
    checkForm<Ui::initMixing>();
    checkForm<Ui::initPart>();
    checkForm<Ui::setup>();
    checkForm<Ui::setupUpper>();
    checkForm<Ui::syncBar>();
    checkForm<Ui::syncDialog>();
    checkForm<Ui::utility>();
    checkNamedPictures(QT_TESTCASE_SOURCEDIR);
}

TEST(SyncForms, NameValuesThatExist)
{
    Framework framework;
    QFrame settings;
    Ui::utility().setupUi(&settings);
    checkNamedValues(settings, framework.memory());
}
