#include <thread>

#include <gtest/gtest.h>

#include <QApplication>
#include <QBuffer>
#include <QCryptographicHash>
#include <QMouseEvent>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTimer>
#include <QWheelEvent>
#include <QWidget>

#include "console/frame/application_object.h"
#include "console/tests/simulated_device.h"
#include "memapi/mem_proxy.h"
#include "memapi/param_info.h"
#include "support/confirmed_messages.h"
#include "support/full_disk.h"

namespace {

constexpr ValueAddress volume{"kMultiPartParam8/kVolume"};

// A dial as small as it can be: a press sets 10, each move and each turn of the wheel adds 1.
class Dial : public QWidget, public TMemProxy {
public:
    explicit Dial(EditorMemory& memory) : m_memory(memory)
    {
        memApi = &memory;
        selectPart(0);
    }
    void selectPart(short part) { setMemAPIaddress(volume.element, volume.parameter, part); }

    void connectMemAPI() override {}
    void process(const Q_UINT8* data, int operation, Q_UINT32) override
    {
        if (operation == ProxyOperation::Copy)
            TParamInfoWriter(*this, m_memory.value(volume, channel), streamOf(data));
        if (operation == ProxyOperation::ResetToDefault)
            m_memory.resetParamToDefault(element, parameter, channel);
    }

    void press(Qt::KeyboardModifiers keys = {}) { send(QEvent::MouseButtonPress, Qt::LeftButton, keys); }
    void doubleClick(Qt::KeyboardModifiers keys = {}) // without the first press
    {
        send(QEvent::MouseButtonDblClick, Qt::LeftButton, keys);
    }
    void drag() { send(QEvent::MouseMove, Qt::NoButton, {}); }
    void release() { send(QEvent::MouseButtonRelease, Qt::LeftButton, {}); }
    void pressKey(int key)
    {
        QKeyEvent event(QEvent::KeyPress, key, {});
        if (!m_memory.core().widgetEdits.event(this, &event))
            this->event(&event);
    }
    void turnWheel()
    {
        QWheelEvent event({}, {}, {}, {0, 120}, {}, {}, Qt::NoScrollPhase, false);
        if (!m_memory.core().widgetEdits.event(this, &event))
            this->event(&event);
    }

protected:
    void mousePressEvent(QMouseEvent*) override { m_memory.setValue(volume, 10, channel); }
    void mouseMoveEvent(QMouseEvent*) override { add(1); }
    void wheelEvent(QWheelEvent*) override { add(1); }

private:
    void add(int steps) { m_memory.setValue(volume, m_memory.value(volume, channel) + steps, channel); }
    void send(QEvent::Type type, Qt::MouseButton button, Qt::KeyboardModifiers keys)
    {
        QMouseEvent event(type, {}, {}, {}, button, Qt::LeftButton, keys);
        if (!m_memory.core().widgetEdits.event(this, &event))
            this->event(&event);
    }

    EditorMemory& m_memory;
};

QBuffer* record(char content)
{
    auto* buffer = new QBuffer;
    buffer->setData(QByteArray(4, content));
    return buffer;
}

} // namespace

TEST(Undo, ADragIsOneStepThatGoesBackAndForth)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    memory.setValue(volume, 77);
    memory.MAPI_flushUndoBuffers();
    QSignalSpy status(memory.applicationObject(), &ZebQObject::updateUndoRedoStatus);
    QSignalSpy performed(memory.applicationObject(), &ZebQObject::performedUndoRedo);
    Dial dial(memory);

    dial.press();
    dial.drag();
    for (const int key : {Qt::Key_Shift, Qt::Key_Control, Qt::Key_Alt, Qt::Key_AltGr, Qt::Key_Meta})
        dial.pressKey(key); // for fine steps, or on the way to the next command
    dial.drag();
    dial.release();
    EXPECT_EQ(memory.value(volume), 12);
    EXPECT_EQ(status.count(), 1);

    EXPECT_EQ(memory.MAPI_performUndoRedo(true), S_OK);
    EXPECT_EQ(memory.value(volume), 77);
    EXPECT_EQ(memory.MAPI_performUndoRedo(true), E_FAIL) << "there was one step";
    EXPECT_EQ(memory.MAPI_performUndoRedo(false), S_OK);
    EXPECT_EQ(memory.value(volume), 12);
    ASSERT_EQ(performed.count(), 2);
    EXPECT_EQ(performed[0][1].value<QList<IMemAPI::TSingleBaseAddress>>().size(), 1);
}

TEST(Undo, TellsOnlyWhatChanged)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    auto* step = new QBuffer;
    step->open(QIODevice::WriteOnly);
    QDataStream stream(step);
    for (const ValueAddress address : {volume, ValueAddress("kMultiPartParam8/kPan")}) {
        TParamInfo before{address.element, 0, address.parameter, 0, {}};
        memory.getParamInfo(before);
        TParamInfoWriter(before, &stream);
    }
    step->close();
    memory.MAPI_pushUndoObject(step);
    memory.setValue(volume, memory.value(volume) - 1);

    QSignalSpy performed(memory.applicationObject(), &ZebQObject::performedUndoRedo);
    memory.MAPI_performUndoRedo(true);
    ASSERT_EQ(performed.count(), 1);
    const auto told = performed[0][1].value<QList<IMemAPI::TSingleBaseAddress>>();
    ASSERT_EQ(told.size(), 1);
    EXPECT_EQ(told[0].parameter, volume.parameter);
}

TEST(Undo, TurnsOfAWheelBelongTogetherUntilAPause)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    memory.setValue(volume, 50);
    memory.MAPI_flushUndoBuffers();
    Dial dial(memory);
    QApplication::setCursorFlashTime(20); // half of it is the pause

    dial.turnWheel();
    dial.turnWheel();
    QEventLoop pause;
    QTimer::singleShot(QApplication::cursorFlashTime(), &pause, &QEventLoop::quit);
    pause.exec();
    dial.turnWheel();
    memory.MAPI_performUndoRedo(true);
    EXPECT_EQ(memory.value(volume), 52);
    memory.MAPI_performUndoRedo(true);
    EXPECT_EQ(memory.value(volume), 50);

    dial.turnWheel(); // right after an undo
    EXPECT_EQ(memory.canUndoRedo(true), S_OK);
    EXPECT_EQ(memory.canUndoRedo(false), E_FAIL) << "a new step ends what could be redone";
}

TEST(Undo, TurnsOfAWheelBelongTogetherWhereNoCursorBlinks)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    memory.setValue(volume, 50);
    memory.MAPI_flushUndoBuffers();
    Dial dial(memory);
    QApplication::setCursorFlashTime(0);
    dial.turnWheel();
    letPass(20);
    dial.turnWheel();
    memory.MAPI_performUndoRedo(true);
    EXPECT_EQ(memory.value(volume), 50);
}

// The first click of two may have opened the widget that gets the second one.
TEST(Undo, ADoubleClickIsAStepOfItsOwn)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    memory.setValue(volume, 77);
    memory.MAPI_flushUndoBuffers();
    Dial dial(memory);
    dial.doubleClick();
    EXPECT_EQ(memory.value(volume), 10);
    memory.MAPI_performUndoRedo(true);
    EXPECT_EQ(memory.value(volume), 77);
}

// A pen's second tap on one place comes as a double click, however late it is.
TEST(Undo, AClickWithControlResetsInOneStep)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    memory.setValue(volume, 3);
    memory.MAPI_flushUndoBuffers();
    Dial dial(memory);
    for (const auto click : {&Dial::press, &Dial::doubleClick}) {
        (dial.*click)(Qt::ControlModifier);
        dial.drag(); // a hand trembles
        dial.release();
        EXPECT_EQ(memory.value(volume),
                  memory.MAPI_getIndParamDefault(volume.element, volume.parameter, 0, false, nullptr));
        memory.MAPI_performUndoRedo(true);
        EXPECT_EQ(memory.value(volume), 3);
        EXPECT_EQ(memory.canUndoRedo(true), E_FAIL);
    }
}

TEST(Undo, AnotherVoiceTakesTheStepsOfItsPartAlong)
{
    constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"};
    constexpr ValueAddress masterVolume{"kSystemParam8/kMasterVolume"};
    Framework framework;
    EditorMemory& memory = framework.memory();
    for (const int mode : {MultiMode, VoiceMode}) {
        setEditorMode(memory.core(), mode);
        const int part = mode == VoiceMode ? 0 : 2;
        memory.setValue(masterVolume, 90);
        edit(memory, masterVolume, 91, 0);
        edit(memory, cutoff, 12, part);
        edit(memory, volume, 13, part);
        memory.MAPI_performUndoRedo(true);
        if (mode == MultiMode)
            edit(memory, volume, 14, 0);
        edit(memory, cutoff, 15, part);
        edit(memory, cutoff, 16, part);
        memory.MAPI_performUndoRedo(true);
        memory.changePartProgram(part, 63, 1, 7, true, false);
        const int ofNewVoice = memory.value(cutoff, part);
        EXPECT_EQ(memory.canUndoRedo(false), E_FAIL);

        int steps = 0;
        while (memory.MAPI_performUndoRedo(true) == S_OK)
            ++steps;
        EXPECT_EQ(steps, mode == MultiMode ? 2 : 1) << "other parts and the settings keep theirs";
        EXPECT_EQ(memory.value(cutoff, part), ofNewVoice);
        EXPECT_EQ(memory.value(masterVolume), 90);
    }
}

TEST(Undo, ADragGoesOnWithTheNewVoice)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    setEditorMode(memory.core(), VoiceMode);
    Dial dial(memory);
    memory.setValue(volume, 10);
    memory.MAPI_flushUndoBuffers();
    dial.press(); // changes nothing yet
    memory.changePartProgram(0, 63, 1, 7, true, false);
    memory.setValue(volume, 60); // as the new voice has it
    dial.drag();
    dial.release();
    EXPECT_EQ(memory.MAPI_performUndoRedo(true), S_OK);
    EXPECT_EQ(memory.value(volume), 60);
    EXPECT_EQ(memory.canUndoRedo(true), E_FAIL);
}

// It can be selected at the device, too, while somebody holds a dial.
TEST(Undo, AnotherPartTakesNothingFromTheHand)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    Dial dial(memory);
    const auto values = [&] { return QList<int>{memory.value(volume, 0), memory.value(volume, 1)}; };
    const auto undo = [&] { return memory.MAPI_performUndoRedo(true); };
    memory.setValue(volume, 77, 0);
    memory.setValue(volume, 50, 1);
    memory.MAPI_flushUndoBuffers();

    dial.press();
    dial.drag();
    dial.selectPart(1);
    dial.drag();
    dial.turnWheel(); // which is meant for the new part
    dial.drag();
    dial.selectPart(0);
    dial.drag();
    dial.release();
    EXPECT_EQ(values(), (QList<int>{11, 51}));
    dial.turnWheel();
    dial.selectPart(1);
    dial.turnWheel();
    EXPECT_EQ(values(), (QList<int>{12, 52}));
    for (const auto& before : QList<QList<int>>{{12, 51}, {11, 51}, {11, 50}, {77, 50}}) {
        undo();
        EXPECT_EQ(values(), before);
    }

    memory.setValue(volume, 10, 1);
    memory.MAPI_flushUndoBuffers();
    dial.press(); // changes nothing
    dial.selectPart(0);
    dial.release();
    EXPECT_EQ(undo(), E_FAIL);
}

TEST(Undo, AnArpeggioTypeThatChoosesTheVoiceCanBeUndone)
{
    constexpr ValueAddress type{"kArpeggioPartParam16/kAssignTypeSf1"};
    Framework framework;
    EditorMemory& memory = framework.memory();
    memory.setValue("kMultiPartParam8/kArpTypeToVoiceSwitch", 1, 3);
    memory.MAPI_flushUndoBuffers();
    const int before = memory.value(type, 3);
    QSignalSpy voices(memory.applicationObject(), &ZebQObject::voiceChanged);
    edit(memory, type, before + 1, 3);
    EXPECT_EQ(voices.count(), 1);
    EXPECT_EQ(memory.MAPI_performUndoRedo(true), S_OK);
    EXPECT_EQ(memory.value(type, 3), before);
    EXPECT_EQ(memory.MAPI_performUndoRedo(false), S_OK);
    EXPECT_EQ(memory.value(type, 3), before + 1);
}

TEST(Undo, StepsAreCountedAndRepeatedOnesAreNot)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    memory.MAPI_flushUndoBuffers();
    EXPECT_TRUE(memory.pushUndoBuffer(record('a'), true, true, 0));
    EXPECT_FALSE(memory.pushUndoBuffer(record('a'), true, true, 0));
    const std::unique_ptr<QBuffer> empty(new QBuffer);
    EXPECT_FALSE(memory.pushUndoBuffer(empty.get(), true, true, 0)) << "and it stays the caller's";
    for (int i = 0; i < 1100; ++i)
        memory.pushUndoBuffer(record(i % 2 ? 'a' : 'b'), true, true, 0);
    int steps = 0;
    while (memory.MAPI_performUndoRedo(true) == S_OK)
        ++steps;
    EXPECT_EQ(steps, 1024);
}

// What counts is what the file really has.
TEST(Undo, EndsTheMarksWhereItBringsBackWhatTheFileHas)
{
    constexpr ValueAddress pan{"kMultiPartParam8/kPan"};
    constexpr ValueAddress cutoff{"kVoiceElementParam8/kFilterCutoffFrequency"};
    const QTemporaryDir folder;
    const ConfirmedMessages messages;
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ZebQObject& song = *memory.applicationObject();
    const struct {
        const char* what;
        std::function<void()> happens; // between the edit and the undo
        bool isAsInFile;
    } rows[] = {
        {"nothing else", [] {}, true},
        {"a look at another part", [&] { memory.setValue("kPartSoloParam8/kCurrentSelectPart", 5); }, true},
        {"a change to the other mode and an edit there",
         [&] {
             memory.MAPI_performUndoRedo(true);
             waitUntil([&] { return !song.DSL_documentDirty(); });
             memory.setValue("kEditorState/kMode", VoiceMode);
             ASSERT_TRUE(waitUntil([&] { return memory.isVoiceMode(); }));
             edit(memory, cutoff, 33, 0);
         },
         true},
        {"the way back",
         [&] {
             memory.MAPI_performUndoRedo(true);
             waitUntil([&] { return !song.DSL_documentDirty(); });
             memory.setValue("kEditorState/kMode", MultiMode);
             ASSERT_TRUE(waitUntil([&] { return !memory.isVoiceMode(); }));
             edit(memory, volume, 33, 2);
         },
         true},
        {"a redo, and an undo again",
         [&] {
             memory.MAPI_performUndoRedo(true);
             memory.MAPI_performUndoRedo(false);
         },
         true},
        {"a change that is no step", [&] { memory.setValue(pan, 33, 3); }, false},
        {"a save that fails",
         [&] {
             const FullDisk full(1000);
             EXPECT_EQ(song.DSL_save(nullptr, 0), E_FAIL);
             edit(memory, pan, 44, 3);
         },
         false},
        {"another voice in a library", [&] { memory.chooseVoice(3, 0x3F, 0x02, 0x07); }, false},
        {"a new start of the program",
         [&] {
             QByteArray project;
             QDataStream stream(&project, QIODevice::ReadWrite);
             ASSERT_EQ(memory.MAPI_saveViaStream(stream), S_OK);
             stream.device()->seek(0);
             ASSERT_EQ(memory.MAPI_loadViaStream(stream), S_OK);
             QString path = folder.filePath("song.K1D");
             song.DSL_updateDocumentStatus(path);
             song.DSL_setSavedContent({}); // the file was written since
             edit(memory, pan, 55, 3);
         },
         false},
    };
    for (const auto& [what, happens, isAsInFile] : rows) {
        memory.keepChoice();
        QString path = folder.filePath("song.K1D");
        song.DSL_updateDocumentStatus(path);
        ASSERT_EQ(song.DSL_save(nullptr, 0), S_OK);
        edit(memory, volume, memory.value(volume, 2) - 1, 2);
        happens();
        ASSERT_EQ(memory.MAPI_performUndoRedo(true), S_OK) << what;
        EXPECT_EQ(memory.value("kEditFlag/kAll"), !isAsInFile) << what;
        EXPECT_TRUE(waitUntil([&] { return song.DSL_documentDirty() == !isAsInFile; })) << what;
    }
}

// The disk needs its time.
TEST(Undo, LeavesTheMarkOfWhatWasTurnedAtTheDeviceWhileTheFileWasWritten)
{
    ConnectedFramework framework;
    EditorMemory& memory = framework.memory();
    ZebQObject& song = *memory.applicationObject();
    for (const bool isTurned : {false, true}) {
        QByteArray file;
        QDataStream stream(&file, QIODevice::WriteOnly);
        memory.setValue(volume, 50, 2);
        ASSERT_EQ(song.DSL_saveViaStream(stream, 0), S_OK);
        if (isTurned)
            memory.setValue(volume, 51, 2);
        QString path = "song.K1D";
        song.DSL_setFileHash(QCryptographicHash::hash(file, QCryptographicHash::Sha1));
        song.DSL_updateDocumentStatus(path);
        EXPECT_EQ(song.DSL_documentDirty(), isTurned);
    }
    edit(memory, volume, 50, 2); // as the file has it
    edit(memory, volume, 49, 2);
    memory.MAPI_performUndoRedo(true);
    EXPECT_TRUE(waitUntil([&] { return !song.DSL_documentDirty(); }));
}

TEST(Undo, LeavesTheMarkOfWhatIsTurnedAtTheDeviceAtTheSameMoment)
{
    Framework framework;
    EditorMemory& memory = framework.memory();
    for (int round = 1; round <= 20; ++round) {
        memory.projectSaved();
        const int before = memory.value(volume, 2);
        edit(memory, volume, before - 1, 2);
        std::thread device([&] {
            while (memory.value(volume, 2) != before)
                std::this_thread::yield();
            const std::lock_guard lock(*memory.mutex());
            memory.setValue(volume, round, 3);
        });
        memory.MAPI_performUndoRedo(true);
        device.join();
        EXPECT_EQ(memory.value("kEditFlag/kAll"), 1) << round;
    }
}
