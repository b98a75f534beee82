/*
 * Puts each of the five included forms through the shared form check, then looks at the named
 * pictures, starting from the tests' source directory.
 */
#include <gtest/gtest.h>

#include "support/form_checks.h"

#include "ui_import.h"
#include "ui_importList.h"
#include "ui_importUserBankList.h"
#include "ui_storeSuperClass.h"
#include "ui_storeUserBankList.h"

TEST(ImportStoreForms, HoldTheirControlsAndFitTheirPictures)
{
    checkForm<Ui::import>();
    checkForm<Ui::importList>();
    checkForm<Ui::importUserBankList>();
    checkForm<Ui::storeSuperClass>();
    checkForm<Ui::storeUserBankList>();
    checkNamedPictures(QT_TESTCASE_SOURCEDIR);
}
