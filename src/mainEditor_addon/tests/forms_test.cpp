// The forms are a few very long functions, which take minutes to optimise.
#pragma GCC optimize("O0")

#include <gtest/gtest.h>

#include <set>

#include <QLineEdit>
#include <QTest>

#include "console/tests/simulated_device.h"
#include "support/form_checks.h"
#include "widgets/value_fields/CTextSlider.h"

#include "ui_EffectElementOutDrum.h"
#include "ui_EffectElementOutNormal.h"
#include "ui_EffectOutput.h"
#include "ui_EffectParamSuperClass.h"
#include "ui_EffectPartInsertion.h"
#include "ui_EffectSuperClass.h"
#include "ui_ElementAll.h"
#include "ui_ElementAllParam.h"
#include "ui_ElementAmplitudeLevelPanAEG.h"
#include "ui_ElementAmplitudeScale.h"
#include "ui_ElementFilterScale.h"
#include "ui_ElementFilterTypeFEG.h"
#include "ui_ElementLFOEQ.h"
#include "ui_ElementOscillatorPitch.h"
#include "ui_Keyboard.h"
#include "ui_LibrarySuperClass.h"
#include "ui_MixerADnBUSL.h"
#include "ui_MixerADnBUSLBar.h"
#include "ui_MixerADnBUSS.h"
#include "ui_MixerADnBUSSBar.h"
#include "ui_MixerPartL.h"
#include "ui_MixerPartLBar.h"
#include "ui_MixerPartS.h"
#include "ui_MixerPartSBar.h"
#include "ui_MixerVoiceL.h"
#include "ui_MixerVoiceS.h"
#include "ui_ModeSync.h"
#include "ui_MultiCommonControllerAssign.h"
#include "ui_MultiCommonMasterFXEQ.h"
#include "ui_MultiCommonMicroTuning.h"
#include "ui_MultiCommonMultiName.h"
#include "ui_PartCommonArpeggiator.h"
#include "ui_PartCommonControlSet.h"
#include "ui_PartCommonGeneral.h"
#include "ui_PartCommonLFO.h"
#include "ui_TreeADnBUS.h"
#include "ui_TreeAndInfo.h"
#include "ui_TreeMultiCommon.h"
#include "ui_TreePart.h"

namespace {

struct Form {
    const char* name;
    std::unique_ptr<QWidget> (*build)();
};

template <class Ui, class Widget> std::unique_ptr<QWidget> buildWith(void (Ui::*setup)(Widget*))
{
    auto widget = std::make_unique<Widget>();
    (Ui().*setup)(widget.get());
    return widget;
}

template <class Ui> Form formOf(const char* name)
{
    return {name, [] { return buildWith(&Ui::setupUi); }};
}

const Form forms[] = {
    formOf<Ui::EffectElementOutDrum>("EffectElementOutDrum"),
    formOf<Ui::EffectElementOutNormal>("EffectElementOutNormal"),
    formOf<Ui::EffectOutput>("EffectOutput"),
    formOf<Ui::EffectParamSuperClass>("EffectParamSuperClass"),
    formOf<Ui::EffectPartInsertion>("EffectPartInsertion"),
    formOf<Ui::EffectSuperClass>("EffectSuperClass"),
    formOf<Ui::ElementAll>("ElementAll"),
    formOf<Ui::ElementAllParam>("ElementAllParam"),
    formOf<Ui::ElementAmplitudeLevelPanAEG>("ElementAmplitudeLevelPanAEG"),
    formOf<Ui::ElementAmplitudeScale>("ElementAmplitudeScale"),
    formOf<Ui::ElementFilterScale>("ElementFilterScale"),
    formOf<Ui::ElementFilterTypeFEG>("ElementFilterTypeFEG"),
    formOf<Ui::ElementLFOEQ>("ElementLFOEQ"),
    formOf<Ui::ElementOscillatorPitch>("ElementOscillatorPitch"),
    formOf<Ui::Keyboard>("Keyboard"),
    formOf<Ui::LibrarySuperClass>("LibrarySuperClass"),
    formOf<Ui::MixerADnBUSL>("MixerADnBUSL"),
    formOf<Ui::MixerADnBUSLBar>("MixerADnBUSLBar"),
    formOf<Ui::MixerADnBUSS>("MixerADnBUSS"),
    formOf<Ui::MixerADnBUSSBar>("MixerADnBUSSBar"),
    formOf<Ui::MixerPartL>("MixerPartL"),
    formOf<Ui::MixerPartLBar>("MixerPartLBar"),
    formOf<Ui::MixerPartS>("MixerPartS"),
    formOf<Ui::MixerPartSBar>("MixerPartSBar"),
    formOf<Ui::MixerVoiceL>("MixerVoiceL"),
    formOf<Ui::MixerVoiceS>("MixerVoiceS"),
    formOf<Ui::ModeSync>("ModeSync"),
    formOf<Ui::MultiCommonControllerAssign>("MultiCommonControllerAssign"),
    formOf<Ui::MultiCommonMasterFXEQ>("MultiCommonMasterFXEQ"),
    formOf<Ui::MultiCommonMicroTuning>("MultiCommonMicroTuning"),
    formOf<Ui::MultiCommonMultiName>("MultiCommonMultiName"),
    formOf<Ui::PartCommonArpeggiator>("PartCommonArpeggiator"),
    formOf<Ui::PartCommonControlSet>("PartCommonControlSet"),
    formOf<Ui::PartCommonGeneral>("PartCommonGeneral"),
    formOf<Ui::PartCommonLFO>("PartCommonLFO"),
    formOf<Ui::TreeADnBUS>("TreeADnBUS"),
    formOf<Ui::TreeAndInfo>("TreeAndInfo"),
    formOf<Ui::TreeMultiCommon>("TreeMultiCommon"),
    formOf<Ui::TreePart>("TreePart"),
};

// Ends an edit with what it starts with, or with another text.
void edit(CTextSlider& field, const QString& text = {})
{
    QTest::mouseDClick(&field, Qt::LeftButton);
    auto* line = field.findChild<QLineEdit*>();
    if (!text.isEmpty()) {
        line->clear();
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
        for (int value = field->minimum(); value <= field->maximum(); ++value)
            field->stringForValue(value, texts.emplace_back());
        QStringList setUp = texts;
        for (const char* name : {"editType", "useTableId", "convertK", "formatLabel", "rangeDiv", "rangeOffset",
                                 "editStrRule", "evaluateRemove"})
            setUp.append(field->property(name).toString());
        if (!seen.insert(setUp).second)
            continue;
        for (int value = field->minimum(); value <= field->maximum(); ++value) {
            const QString text = texts[value - field->minimum()];
            if (texts.count(text) > 1)
                continue;
            field->setValue(value);
            if (field->value() != value) // another value ends the range, as the next break point does
                continue;
            edit(*field);
            EXPECT_EQ(field->value(), value) << field->objectName().toStdString() << ' ' << text.toStdString();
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
}
