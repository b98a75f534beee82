#pragma once

#include <QFrame>

class IMemAPI;

// Checks that every control of a form lies inside it, shows its whole picture and has a value of its own.
void checkForm(const QWidget& form);

template <class Form> void checkForm()
{
    QFrame frame;
    Form().setupUi(&frame);
    checkForm(frame);
}
#define CHECK_FORM(name) checkForm<Ui::name>();

// Checks that the memory interface knows all values that the form names. Without this test, a control with a wrong name
// would do nothing, and no error would show it.
void checkNamedValues(const QWidget& form, IMemAPI& memory);

// Checks that all pictures exist that the forms and sources below a folder name.
void checkNamedPictures(const QString& folder);
