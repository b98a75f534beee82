#include <gtest/gtest.h>

#include <QClipboard>
#include <QGuiApplication>
#include <QMimeData>
#include <QSignalSpy>

#include "console/editing/part_voice_parameters.h"
#include "console/tests/simulated_device.h"
#include "mainEditor_addon/mixers/CMixerPartSelect.h"
#include "mainEditor_addon/tests/host_window.h"
#include "support/confirmed_messages.h"

namespace {

constexpr short partCount = 16;
constexpr ValueAddress soloSwitch{"kPartSoloParam8/kSoloSwitch"};
constexpr ValueAddress volume{"kMultiPartParam8/kVolume"};
constexpr ValueAddress voiceCategory{"kVoiceCommonParam8/kVoiceCategory1Main"};
const QString stripFormat = "application/x-drevan-unit_kv-part";

struct EditCommands : testing::Test {
    int mutedParts()
    {
        int count = 0;
        for (short part = 0; part < partCount; ++part)
            count += editor.value("kPartMuteParam8/kMuteSwitch", part);
        return count;
    }
    static void putInClipboard(const QByteArray& strip)
    {
        auto* data = new QMimeData;
        data->setData(stripFormat, strip);
        QGuiApplication::clipboard()->setMimeData(data);
    }

    int litLamps()
    {
        int lit = 0;
        for (const auto* button : window.findChildren<CMixerPartSelect*>())
            lit += button->isNoteLampLit();
        return lit;
    }
    void play(int channel, int note, int velocity)
    {
        ZebQObject* application = editor.framework.memory().applicationObject();
        QSignalSpy heard(application, velocity > 0 ? &ZebQObject::noteOn : &ZebQObject::noteOff);
        const unsigned char message[] = {static_cast<unsigned char>(0x90 + channel), static_cast<unsigned char>(note),
                                         static_cast<unsigned char>(velocity)};
        editor.framework.memory().MAPI_readMIDIFromPort(0, message, 3, false, true);
        EXPECT_TRUE(waitUntil([&] { return !heard.isEmpty(); }));
    }

    EditorWindow<Framework> editor;
    MainEditorIEditorExtensions& window = editor.window;
};

TEST_F(EditCommands, MuteAllMutesUnmutesOrEndsASolo)
{
    struct {
        const char* before;
        bool isFifthMuted;
        bool isSolo;
        int mutedAfter;
    } const cases[] = {{"nothing muted", false, false, 16}, {"one muted", true, false, 0}, {"a solo", true, true, 1}};
    for (const auto& [before, isFifthMuted, isSolo, mutedAfter] : cases) {
        for (short part = 0; part < partCount; ++part)
            editor.setValue("kPartMuteParam8/kMuteSwitch", part == 4 && isFifthMuted, part);
        editor.setValue(soloSwitch, isSolo);
        window.muteAll();
        EXPECT_EQ(mutedParts(), mutedAfter) << before;
        EXPECT_EQ(editor.value(soloSwitch), 0) << before;
        window.doUndo();
        EXPECT_EQ(mutedParts(), isFifthMuted) << before;
        EXPECT_EQ(editor.value(soloSwitch), isSolo) << before;
        window.doRedo();
        EXPECT_EQ(mutedParts(), mutedAfter) << before;
    }
}

TEST_F(EditCommands, SoloIsOneUndoStepWithItsPart)
{
    window.soloChange(6, true);
    EXPECT_EQ(editor.value(soloSwitch), 1);
    EXPECT_EQ(editor.value("kPartSoloParam8/kCurrentSelectPart"), 6);
    window.doUndo();
    EXPECT_EQ(editor.value(soloSwitch), 0);
    EXPECT_EQ(editor.value("kPartSoloParam8/kCurrentSelectPart"), 0);
}

TEST_F(EditCommands, APartIsCopiedToAnother)
{
    editor.setValue(volume, 33, 2);
    for (const ValueAddress setting : partVoiceParameters)
        editor.setValue(setting, 0, 2);
    editor.setValue(voiceCategory, 5, 2);
    window.selectMultiPart(2);
    window.doCopy();
    window.selectMultiPart(7);
    window.doPaste();
    EXPECT_EQ(editor.value(volume, 7), 33);
    for (const ValueAddress setting : partVoiceParameters)
        EXPECT_EQ(editor.value(setting, 7), editor.value(setting, 2)) << setting.parameter;
    EXPECT_EQ(editor.value(voiceCategory, 7), 5);
    EXPECT_EQ(editor.value(volume, 8), 100);
    EXPECT_FALSE(window.canUndo());
}

TEST_F(EditCommands, AnEditedVoiceIsPastedOverOnlyIfPeopleWantThat)
{
    ConfirmedMessages messages;
    const auto paste = [&](int category) {
        editor.setValue(voiceCategory, category, 2);
        window.selectMultiPart(2);
        window.doCopy();
        window.selectMultiPart(7);
        window.doPaste();
        return messages.next();
    };
    EXPECT_EQ(paste(4), "") << "nobody has edited it";
    EXPECT_EQ(paste(5), "") << "it was pasted";
    editor.setValue(voiceCategory, 6, 7);
    EXPECT_EQ(paste(6), "") << "it is the same";

    editor.setValue(voiceCategory, 7, 7);
    messages.answer = QMessageBox::No;
    EXPECT_TRUE(paste(8).startsWith("This replaces the voice of part 8"));
    EXPECT_EQ(editor.value(voiceCategory, 7), 7);
    messages.answer = QMessageBox::Yes;
    EXPECT_NE(paste(8), "");
    EXPECT_EQ(editor.value(voiceCategory, 7), 8);

    const auto playAlone = [&] {
        editor.setValue("kEditorState/kMode", VoiceMode);
        EXPECT_TRUE(waitUntil([&] { return editor.framework.memory().isVoiceMode(); }));
    };
    const std::function<void()> changes[] = {[&] { editor.setValue(voiceCategory, 10, 7); }, playAlone};
    for (const auto& change : changes) { // during the question
        editor.setValue(volume, 55, 7);
        editor.setValue(voiceCategory, 9, 7);
        QTimer::singleShot(0, change);
        EXPECT_NE(paste(8), "");
        EXPECT_EQ(editor.value(volume, 7), 55);
        EXPECT_NE(editor.value(voiceCategory, 7), 8);
    }
}

TEST_F(EditCommands, ABrokenStripPastesNothing)
{
    editor.setValue(volume, 33, 2);
    window.selectMultiPart(2);
    window.doCopy();
    const QByteArray strip = QGuiApplication::clipboard()->mimeData()->data(stripFormat);
    QByteArray hugeBlock = strip;
    hugeBlock.replace(0, 4, "\xFF\xFF\xFF\x7F");
    QByteArray shortBlock = strip;
    shortBlock[0] = static_cast<char>(shortBlock[0] - 1);

    window.selectMultiPart(7);
    for (const QByteArray& broken :
         {QByteArray(), strip.left(2), strip.chopped(1), strip + 'x', hugeBlock, shortBlock}) {
        putInClipboard(broken);
        window.doPaste();
        EXPECT_EQ(editor.value(volume, 7), 100) << broken.size();
    }
}

TEST_F(EditCommands, AStripWithoutAVoicePlaysTheStoredOne)
{
    window.selectMultiPart(2);
    editor.setValue(volume, 33, 2);
    window.doCopy();
    QByteArray strip = QGuiApplication::clipboard()->mimeData()->data(stripFormat);
    QByteArray voice;
    editor.framework.memory().getPartVoiceData(&voice, 2);
    strip.chop(voice.size() + 4);
    putInClipboard(strip + QByteArray(4, 0));

    window.selectMultiPart(7);
    editor.setValue(voiceCategory, 5, 7);
    ConfirmedMessages messages;
    messages.answer = QMessageBox::Yes;
    window.doPaste();
    EXPECT_NE(messages.next(), "") << "the edited one is gone then";
    EXPECT_EQ(editor.value(volume, 7), 33);
    EXPECT_EQ(editor.value(voiceCategory, 7), 0);
    EXPECT_EQ(editor.value("kEditFlag/kVoice", 7), 0) << "not edited";
}

TEST_F(EditCommands, NotesLightThePartsOnTheirChannel)
{
    for (short part = 0; part < partCount; ++part)
        editor.setValue("kMultiPartParam8/kReceiveChannel", part < 2 ? 5 : part == 3 ? 6 : 7, part);
    editor.host.show();
    window.setNoteMonitor(false);
    play(5, 60, 100);
    EXPECT_EQ(litLamps(), 0) << "nobody watches";
    window.setNoteMonitor(true);
    play(5, 20, 100);
    EXPECT_EQ(litLamps(), 0) << "no key has this note";
    play(5, 60, 100);
    EXPECT_TRUE(waitUntil([&] { return litLamps() == 2; }));
    window.screenShift(); // shows another mixer
    EXPECT_EQ(litLamps(), 4) << "two parts, in two mixers";
    window.allNoteOff();
    EXPECT_EQ(litLamps(), 0);
}

TEST_F(EditCommands, ALampGoesOutWithTheLastNoteOfAnyChannel)
{
    editor.setValue("kEditorState/kMode", VoiceMode);
    editor.setValue("kSystemParam8/kBasicReceiveChannel", 16); // all
    editor.host.show();
    window.setNoteMonitor(true);
    play(2, 60, 100);
    play(3, 64, 100);
    EXPECT_TRUE(waitUntil([&] { return litLamps() > 0; }));
    play(2, 60, 0);
    letPass(200); // of afterglow
    EXPECT_GT(litLamps(), 0);
    play(3, 64, 0);
    EXPECT_TRUE(waitUntil([&] { return litLamps() == 0; }));
}

} // namespace
