// The forms are a few very long functions, which take minutes to optimise.
#pragma GCC optimize("O0")

#include <gtest/gtest.h>

#include <set>

#include <QLineEdit>
#include <QTest>

#include "console/tests/simulated_device.h"
#include "support/form_checks.h"
#include "widgets/value_fields/CTextSlider.h"

#include "all_forms.h"

namespace {

// Holds a function that builds the form rather than the form itself, so each test gets a fresh
// widget and none exists before the tests run.
struct Form {
    const char* name;
    std::unique_ptr<QWidget> (*build)();
};

// The widget class is deduced from the parameter of setupUi, so the list of forms need not name
// it. The Ui object is a temporary; the tests find the controls as children of the widget.
template <class Ui, class Widget> std::unique_ptr<QWidget> buildWith(void (Ui::*setup)(Widget*))
{
    auto widget = std::make_unique<Widget>();
    (Ui().*setup)(widget.get());
    return widget;
}

template <class Ui> Form formOf(const char* name)
{
    // The lambda captures nothing, which lets it convert to the plain function pointer in Form.
    return {name, [] { return buildWith(&Ui::setupUi); }};
}

// The comma belongs to the macro, so the list expands to separate initialisers. The name serves
// twice, as the Ui class and as the text that names the test.
#define FORM(name) formOf<Ui::name>(#name),
const Form forms[] = {FOR_ALL_FORMS(FORM)};

// Ends an edit with what it starts with, or with another text.
void edit(CTextSlider& field, const QString& text = {})
{
    // The line edit is looked up after the double click, which is what opens it.
    QTest::mouseDClick(&field, Qt::LeftButton);
    auto* line = field.findChild<QLineEdit*>();
    if (!text.isEmpty()) {
        line->clear();
        // Unlike setText(), insert() checks the result against a validator, as typing does.
        line->insert(text);
    }
    QTest::keyClick(line, Qt::Key_Return);
    field.abortEditing(); // it would be open still if the text was refused
}

class Forms : public testing::TestWithParam<Form> {};

} // namespace

TEST_P(Forms, HoldTheirControlsAndFitTheirPictures)
{
    checkForm(*GetParam().build());
}

TEST_P(Forms, NameValuesThatExist)
{
    Framework framework;
    checkNamedValues(*GetParam().build(), framework.memory());
}

TEST_P(Forms, HaveFieldsThatReadWhatTheyShow)
{
    static std::set<QStringList> seen; // of all forms: fields that are set up alike need no second look
    Framework framework;
    const auto form = GetParam().build();
    framework.memory().assignPartElementContext(form.get(), 0, 0);
    form->show();
    for (CTextSlider* field : form->findChildren<CTextSlider*>()) {
        if (!field->editable())
            continue;
        QStringList texts;
        // Index 0 belongs to minimum(), so the loop below finds a text at value - minimum().
        for (int value = field->minimum(); value <= field->maximum(); ++value)
            field->stringForValue(value, texts.emplace_back());
        // The key is made of all texts and these properties, so fields with the same texts but
        // another rule for reading them are both tested.
        QStringList setUp = texts;
        for (const char* name : {"editType", "useTableId", "convertK", "formatLabel", "rangeDiv", "rangeOffset",
                                 "editStrRule", "evaluateRemove"})
            setUp.append(field->property(name).toString());
        if (!seen.insert(setUp).second)
            continue;
        for (int value = field->minimum(); value <= field->maximum(); ++value) {
            const QString text = texts[value - field->minimum()];
            // A text that several values share cannot tell which of them is meant.
            if (texts.count(text) > 1)
                continue;
            field->setValue(value);
            if (field->value() != value) // another value ends the range, as the next break point does
                continue;
            edit(*field);
            EXPECT_EQ(field->value(), value) << field->objectName().toStdString() << ' ' << text.toStdString();
            // Moves the field away first, so a text that is refused shows as a wrong value. In a
            // range of 0 to 127, the text of 0 is typed while the field stands at 127, and that of
            // 5 while it stands at 0.
            field->setValue(value == field->minimum() ? field->maximum() : field->minimum());
            edit(*field, text);
            EXPECT_EQ(field->value(), value) << field->objectName().toStdString() << ' ' << text.toStdString();
        }
    }
}

INSTANTIATE_TEST_SUITE_P(MainEditor, Forms, testing::ValuesIn(forms),
                         [](const auto& form) { return std::string(form.param.name); });

TEST(Pictures, ExistWhereverTheyAreNamed)
{
    checkNamedPictures(QT_TESTCASE_SOURCEDIR);
    checkNamedPictures(QT_TESTCASE_SOURCEDIR "/../genericeditor");
    checkNamedPictures(QT_TESTCASE_SOURCEDIR "/../widgets/looks");
}
