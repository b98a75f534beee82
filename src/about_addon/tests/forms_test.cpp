#include <gtest/gtest.h>

#include "support/form_checks.h"

#include "all_forms.h"

TEST(AboutForms, HoldTheirControlsAndFitTheirPictures)
{
    FOR_ALL_FORMS(CHECK_FORM)
    checkNamedPictures(QT_TESTCASE_SOURCEDIR);
}
