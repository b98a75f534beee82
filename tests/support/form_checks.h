#pragma once

#include <QFrame>

class IMemAPI;

// Whether every control of a form lies inside it, shows its whole picture and has a value of its own.
void checkForm(const QWidget& form);

template <class Form> void checkForm()
{
    QFrame frame;
    Form().setupUi(&frame);
    checkForm(frame);
}
#define CHECK_FORM(name) checkForm<Ui::name>();

// Whether the memory interface knows all values that the form names. A control with a wrong name does nothing, and
// nobody is told.
void checkNamedValues(const QWidget& form, IMemAPI& memory);

// Whether all pictures exist that the forms and sources below a folder name.
void checkNamedPictures(const QString& folder);
