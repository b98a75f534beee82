#include <gtest/gtest.h>

#include "support/form_checks.h"

#include "ui_about.h"

TEST(AboutForms, HoldTheirControlsAndFitTheirPictures)
{
    checkForm<Ui::about>();
}
