#include <gtest/gtest.h>

#include <QDataStream>
#include <QtEndian>

#include "com/persist_stream.h"
#include "com/stream.h"
#include "genericeditor/preferences.h"
#include "genericeditor/tests/host.h"
#include "include/transfer_types.h"
#include "utilities/document.h"

namespace {

class FullDisk : public ComObject<IStream, IID_IStream> {
public:
    HRESULT Read(void*, ULONG, ULONG*) override { return E_FAIL; }
    HRESULT Write(const void*, ULONG size, ULONG*) override { return size == 4 ? S_OK : E_FAIL; }
};

IMemAPI::TSingleAddress addressOf(IMemAPI& memory, const QString& name)
{
    IMemAPI::TCompleteAddress address;
    memory.MAPI_parse(address, &name);
    return address.entries.at(0);
}

int valueOf(IMemAPI& memory, const QString& name)
{
    const auto address = addressOf(memory, name);
    return memory.MAPI_getIndParam(address.element, address.parameter, address.channel, false, nullptr);
}

QByteArray streamOf(const QMap<int, QVariant>& preferences)
{
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    stream << quint32(preferences.size());
    for (const auto& [id, value] : preferences.asKeyValueRange())
        stream << qint32(id) << value;
    return bytes;
}

} // namespace

TEST(Preferences, HaveDefaultsAndNameThePorts)
{
    Editor editor;
    EditorIPrefsQuery& preferences = editor.object->preferences();
    const ComPtr<CompIMPInitialise> withoutMemory(new CompIMPInitialise);
    EXPECT_EQ(withoutMemory->preferences().value(531).toInt(), 100);
    EXPECT_EQ(withoutMemory->preferences().value(8).toString(), QUuid().toString());
    EXPECT_FALSE(withoutMemory->preferences().value(11).isValid());
    EXPECT_FALSE(withoutMemory->preferences().value(5).isValid());
    for (const int what : {Preference::syncGlobal, Preference::syncSound, Preference::syncVoices})
        EXPECT_EQ(withoutMemory->preferences().value(what + 1).toInt(), ZebEditorMidi::DeviceToPc) << what;

    preferences.setValue(9, portId(1, true).toString());
    preferences.setValue(533, portId(2, true).toString());
    EXPECT_EQ(preferences.portId(true), portId(1, true));
    preferences.setValue(521, 2);
    EXPECT_EQ(preferences.portId(true), portId(2, true));

    preferences.setValue(0, 3);
    preferences.selectSet(true);
    EXPECT_EQ(preferences.value(0).toInt(), 0);
    preferences.selectSet(false);
    EXPECT_EQ(preferences.value(0).toInt(), 3);
}

TEST(Preferences, OfAProjectLeaveThoseOfTheComputerAndAreTakenWholeOrNotAtAll)
{
    Editor editor;
    EditorIPrefsQuery& preferences = editor.object->preferences();
    preferences.setValue(0, 1);
    preferences.setValue(517, 1);
    const QByteArray project = streamOf({{0, 7}, {517, 3}, {558, QString("text")}});

    QDataStream damaged(project.chopped(3));
    EXPECT_EQ(preferences.load(damaged), E_FAIL);
    EXPECT_EQ(preferences.value(0).toInt(), 1);

    QDataStream whole(project);
    EXPECT_EQ(preferences.load(whole), S_OK);
    EXPECT_EQ(preferences.value(0).toInt(), 7);
    EXPECT_EQ(preferences.value(517).toInt(), 1);
    EXPECT_EQ(preferences.value(558).toString(), "text");

    QByteArray saved;
    QDataStream stream(&saved, QIODevice::WriteOnly);
    preferences.save(stream);
    QDataStream again(saved);
    quint32 count = 0;
    qint32 first = 0;
    again >> count >> first;
    EXPECT_EQ(count, 2U);
    EXPECT_EQ(first, 558); // the highest one
}

TEST(Preferences, AreSwitchesNumbersAndTexts)
{
    QByteArray nested;
    QDataStream lists(&nested, QIODevice::WriteOnly);
    lists << quint32(1) << qint32(558);
    for (int depth = 0; depth < 40'000; ++depth)
        lists << qint32(QMetaType::QVariantList) << qint8(false) << quint32(1);
    lists << QVariant(1);

    Editor editor;
    EditorIPrefsQuery& preferences = editor.object->preferences();
    preferences.setValue(558, "text");
    for (const QByteArray& damaged : {nested, streamOf({{558, QVariantList()}}), streamOf({{558, QVariant()}})}) {
        QDataStream stream(damaged);
        EXPECT_EQ(preferences.load(stream), E_FAIL);
        EXPECT_EQ(preferences.value(558).toString(), "text");
    }

    const QMap<int, QVariant> good{{0, 7}, {2, true}, {522, 0x100000000ULL}, {558, QString()}};
    QDataStream stream(streamOf(good));
    EXPECT_EQ(preferences.load(stream), S_OK);
    preferences.setValue(559, QVariantList{1}); // the next start could not read it
    QByteArray saved;
    QDataStream out(&saved, QIODevice::WriteOnly);
    preferences.save(out);
    QDataStream again(saved);
    EXPECT_EQ(preferences.load(again), S_OK);
    for (const auto& [id, value] : good.asKeyValueRange())
        EXPECT_EQ(preferences.value(id), value) << id;
}

TEST(Project, BringsTheSoundsBack)
{
    QByteArray bytes;
    const QString volume = "05kMultiPartParam8/kVolume";
    {
        Editor editor;
        IMemAPI& memory = *editor.object->memory();
        const auto address = addressOf(memory, volume);
        memory.MAPI_setIndParam(address.element, address.parameter, address.channel, 33, 0xFFFFFFFF,
                                IMemAPI::DefaultPostAction);
        const auto persistence = queryInterface<IPersistStream>(editor.object.get(), IID_IPersistStream);
        const ComPtr<MemoryStream> stream(new MemoryStream);
        const ComPtr<FullDisk> full(new FullDisk);
        EXPECT_EQ(persistence->Save(full.get(), true), E_FAIL);
        EXPECT_TRUE(waitUntil([&] { return persistence->IsDirty() == S_OK; })); // changes are told a little later

        ASSERT_EQ(persistence->Save(stream.get(), true), S_OK);
        EXPECT_EQ(persistence->IsDirty(), E_FAIL);
        bytes = stream->bytes();
        EXPECT_EQ(qFromBigEndian<quint32>(bytes.constData()), quint32(bytes.size() - 4));
    }
    Editor editor;
    IMemAPI& memory = *editor.object->memory();
    const int before = valueOf(memory, volume);
    const auto persistence = queryInterface<IPersistStream>(editor.object.get(), IID_IPersistStream);
    for (const QByteArray& damaged : {bytes.first(2), bytes.chopped(1), QByteArray("\xFF\xFF\xFF\xFFrest")}) {
        const ComPtr<MemoryStream> stream(new MemoryStream(damaged));
        EXPECT_EQ(persistence->Load(stream.get()), E_FAIL);
        EXPECT_EQ(valueOf(memory, volume), before);
    }
    const ComPtr<MemoryStream> stream(new MemoryStream(bytes));
    EXPECT_EQ(persistence->Load(stream.get()), S_OK);
    EXPECT_EQ(valueOf(memory, volume), 33);
}
