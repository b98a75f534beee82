#include <gtest/gtest.h>

#include <QClipboard>
#include <QGuiApplication>
#include <QMimeData>
#include <QTest>

#include "console/tests/simulated_device.h"
#include "mainEditor_addon/mixers/CMixerPartSelect.h"
#include "mainEditor_addon/tests/host_window.h"

namespace {

constexpr short partCount = 16;
constexpr short mute = 16;
constexpr short solo = 15;
constexpr short soloSwitch = 2;
constexpr short multiPart = 47;
constexpr short volume = 12;
constexpr short voiceCommon = 59;
constexpr short voiceCategory = 1;
const QString stripFormat = "application/x-drevan-unit_kv-part";

struct EditCommands : testing::Test {
    int mutedParts()
    {
        int count = 0;
        for (short part = 0; part < partCount; ++part)
            count += editor.value(mute, 1, part);
        return count;
    }
    static void putInClipboard(const QByteArray& strip)
    {
        auto* data = new QMimeData;
        data->setData(stripFormat, strip);
        QGuiApplication::clipboard()->setMimeData(data);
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
            editor.setValue(mute, 1, part == 4 && isFifthMuted, part);
        editor.setValue(solo, soloSwitch, isSolo);
        window.muteAll();
        EXPECT_EQ(mutedParts(), mutedAfter) << before;
        EXPECT_EQ(editor.value(solo, soloSwitch), 0) << before;
        window.doUndo();
        EXPECT_EQ(mutedParts(), isFifthMuted) << before;
        EXPECT_EQ(editor.value(solo, soloSwitch), isSolo) << before;
        window.doRedo();
        EXPECT_EQ(mutedParts(), mutedAfter) << before;
    }
}

TEST_F(EditCommands, SoloIsOneUndoStepWithItsPart)
{
    window.soloChange(6, true);
    EXPECT_EQ(editor.value(solo, soloSwitch), 1);
    EXPECT_EQ(editor.value(solo, 1), 6);
    window.doUndo();
    EXPECT_EQ(editor.value(solo, soloSwitch), 0);
    EXPECT_EQ(editor.value(solo, 1), 0);
}

TEST_F(EditCommands, APartIsCopiedToAnother)
{
    editor.setValue(multiPart, volume, 33, 2);
    editor.setValue(voiceCommon, voiceCategory, 5, 2);
    window.selectMultiPart(2);
    window.doCopy();
    window.selectMultiPart(7);
    window.doPaste();
    EXPECT_EQ(editor.value(multiPart, volume, 7), 33);
    EXPECT_EQ(editor.value(voiceCommon, voiceCategory, 7), 5);
    EXPECT_EQ(editor.value(multiPart, volume, 8), 100);
    EXPECT_FALSE(window.canUndo());
}

TEST_F(EditCommands, ABrokenStripPastesNothing)
{
    editor.setValue(multiPart, volume, 33, 2);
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
        EXPECT_EQ(editor.value(multiPart, volume, 7), 100) << broken.size();
    }
}

TEST_F(EditCommands, AStripWithoutAVoicePlaysTheStoredOne)
{
    window.selectMultiPart(2);
    editor.setValue(multiPart, volume, 33, 2);
    window.doCopy();
    QByteArray strip = QGuiApplication::clipboard()->mimeData()->data(stripFormat);
    QByteArray voice;
    editor.framework.memory().getPartVoiceData(&voice, 2);
    strip.chop(voice.size() + 4);
    putInClipboard(strip + QByteArray(4, 0));

    window.selectMultiPart(7);
    editor.setValue(voiceCommon, voiceCategory, 5, 7);
    window.doPaste();
    EXPECT_EQ(editor.value(multiPart, volume, 7), 33);
    EXPECT_EQ(editor.value(voiceCommon, voiceCategory, 7), 0);
    EXPECT_EQ(editor.value(215, 4, 7), 0) << "not edited";
}

TEST_F(EditCommands, NotesLightThePartsOnTheirChannel)
{
    for (short part = 0; part < partCount; ++part)
        editor.setValue(multiPart, 2, part < 2 ? 5 : part == 3 ? 6 : 7, part);
    const auto lit = [this] {
        int lit = 0;
        for (const auto* button : window.findChildren<CMixerPartSelect*>())
            lit += button->isNoteLampLit();
        return lit;
    };
    const auto play = [this](int channel, int note, int velocity) {
        const unsigned char message[] = {static_cast<unsigned char>(0x90 + channel), static_cast<unsigned char>(note),
                                         static_cast<unsigned char>(velocity)};
        editor.framework.memory().MAPI_readMIDIFromPort(0, message, 3, false, true);
        QTest::qWait(50);
    };
    window.setNoteMonitor(false);
    play(5, 60, 100);
    EXPECT_EQ(lit(), 0) << "nobody watches";
    window.setNoteMonitor(true);
    play(5, 20, 100);
    EXPECT_EQ(lit(), 0) << "no key has this note";
    play(5, 60, 100);
    EXPECT_TRUE(waitUntil([&] { return lit() == 4; })) << "two parts, in two mixers";
    window.allNoteOff();
    EXPECT_EQ(lit(), 0);
}

} // namespace
