#include <gtest/gtest.h>

#include "effect_framework/controls/text_edit.h"
#include "effect_framework/panes/gui_editor.h"
#include "effect_framework/tests/effect_alone.h"
#include "effect_framework/tests/test_panel.h"

namespace {

TEST(TextAnalyzer, ReadsNumbersWithAnOrderBehindThem)
{
    const JTextAnalyzerReal numbers;
    for (const auto& [text, number] : {std::pair<const char*, float>{"12.5k", 12500},
                                       {"3 m", 0.003F},
                                       {"2n", 2e-6F},
                                       {"-1.5M", -1.5e6F},
                                       {"+7", 7},
                                       {"10-2", 10},
                                       {"-", 0}}) {
        EXPECT_TRUE(numbers.isValid(text)) << text;
        EXPECT_FLOAT_EQ(numbers.parse(text), number) << text;
    }
    for (const char* text : {"", " ", "k", "1.5x", "1kk", "1e3", "12\nm3"})
        EXPECT_FALSE(numbers.isValid(text)) << text;
}

class Entry : public JTextEditImp {
public:
    bool beginEdit(const QString& text, const JEvent&) override
    {
        typed = text;
        return !refuses;
    }
    bool endEdit(bool) override { return true; }
    QString editText() const override { return typed; }
    void drawEditor(JCanvas&, const JRect&) override {}

    QString typed;
    bool refuses = false;
};

class TextEdit : public testing::Test {
protected:
    TextEdit()
    {
        panel.open();
        edit = panel.addControl(view, std::make_unique<JTextEdit>(panel, JRect{0, 0, 50, 10}, test_panel::Slide));
    }
    ~TextEdit() override { panel.close(); }

    void doubleClick()
    {
        panel.setModalPane(nullptr);
        edit->mouseDown({pointer, {5, 5}, LeftButton, 0, 1000});
        edit->mouseUp({pointer, {5, 5}, 0, 0, 1050});
        edit->mouseDown({pointer, {5, 5}, LeftButton, 0, 1100});
    }

    EffectAlone wrapper{test_panel::tables};
    JGuiEditor panel{wrapper};
    JView view{panel, {0, 0, 50, 10}};
    HeldPointer pointer;
    JTextEdit* edit;
};

TEST_F(TextEdit, TakesWhatIsTypedAfterADoubleClick)
{
    Entry* entry = new Entry;
    edit->setImp(std::unique_ptr<JTextEditImp>(entry));
    struct Case {
        const char* typed;
        bool commit;
        float value;
    };
    for (const Case& line : {Case{"20", true, 20}, Case{"20", false, 50}, Case{"much", true, 50},
                             Case{"0.07k", true, 70}, Case{"400", true, 100}}) {
        edit->broadcastValue(test_panel::Slide, 0.5F);
        doubleClick();
        ASSERT_EQ(panel.modalPane(), edit);
        EXPECT_FALSE(pointer.isHidden);
        EXPECT_EQ(entry->typed, "50");
        entry->typed = line.typed;
        edit->closeModal(line.commit);
        EXPECT_EQ(wrapper.effect().storage().deviceValue(test_panel::Slide), line.value) << line.typed;
        EXPECT_EQ(panel.modalPane(), nullptr);
    }
    entry->refuses = true;
    doubleClick();
    EXPECT_EQ(panel.modalPane(), nullptr);
    EXPECT_FALSE(pointer.isHidden);
}

TEST_F(TextEdit, CanBeDraggedUnlessItsFlagsForbidIt)
{
    doubleClick(); // there is nothing to type with
    EXPECT_EQ(panel.modalPane(), nullptr);
    EXPECT_TRUE(pointer.isHidden);
    edit->mouseUp({pointer, {5, 5}});

    edit->setEditFlags(JTextEdit::Typing);
    doubleClick();
    EXPECT_FALSE(pointer.isHidden);
    EXPECT_EQ(edit->hitTest({pointer, {5, 5}}), edit);
    edit->setEditFlags(0);
    EXPECT_EQ(edit->hitTest({pointer, {5, 5}}), nullptr);
}

} // namespace
