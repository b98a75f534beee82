#include <gtest/gtest.h>

#include "app_server/app_server.h"
#include "cma/models/multi_parameter_model.h"
#include "cma/tables/parameter_indexes.h"
#include "memapi/notifiers.h"
#include "memapi/param_info.h"
#include "model_service/model_service_assistant.h"
#include "model_service/model_service_memory.h"
#include "support/wait_until.h"

namespace {

using Address = IMemAPI::TSingleBaseAddress;

// What a framework adds at least.
class MultiMemory : public ModelServiceMemory {
public:
    HRESULT QueryInterface(const GUID&, void**) override { return E_NOINTERFACE; }
    ULONG AddRef() override { return 1; }
    ULONG Release() override { return 1; }
    HRESULT MAPI_writeMIDI(const unsigned char*, int) override { return E_NOTIMPL; }
    int MAPI_wheelMode() override { return 0; }

    using ModelServiceMemory::setModelAssistant;

    void updateLeaf(ModelSrv::ModelPart* block, int leaf) override
    {
        ++changes;
        ModelServiceMemory::updateLeaf(block, leaf);
    }

    int changes = 0; // of the device model
};

class MultiAssistant : public ModelServiceAssistant {
public:
    using ModelServiceAssistant::ModelServiceAssistant;
    void buildMap() override {}
};

constexpr short Part = 1;
constexpr short Name = 2;
constexpr short Chorus = 3;
constexpr short State = 4;

constexpr short Output = 1;
constexpr short Volume = 2;

// A multi with a few of its values, and one of the interface's own.
struct ModelService : testing::Test {
    ModelService()
    {
        memory.initialize();
        memory.setModelAssistant(std::make_unique<MultiAssistant>(memory));

        constexpr NamedLeaf partValues[] = {
            {"output", Output, CMA::PartParam8::kOutputSelect},
            {"volume", Volume, CMA::PartParam8::kVolume},
        };
        memory.addGroupNames("part", partValues, Part);
        for (short part = 0; part < 16; ++part) {
            memory.addBlockMap(partValues, Part, part, &multi.parts[part].param8);
            memory.addIndexUsedMap(Part, Output, part);
        }
        memory.addAssistantMap("multi", "name", Name, 1, 0, &multi.common.name, 0);
        for (short number = 1; number <= 21; ++number)
            memory.addAssistantMap("chorus", QString::number(number), Chorus, number, 0, &multi.chorus.param16,
                                   number - 1);
        memory.addInsideValMap("state", "mode", State, 1, 0, 0, 6, 5);
    }
    ~ModelService() override
    {
        memory.MAPI_closingDown(true);
        memory.terminate();
        server->release();
    }

    int value(short element, short parameter, short channel = 0)
    {
        return memory.MAPI_getIndParam(element, parameter, channel, false, nullptr);
    }
    HRESULT set(short element, short parameter, int newValue, short channel = 0)
    {
        return memory.MAPI_setIndParam(element, parameter, channel, newValue, ~0U, IMemAPI::DefaultPostAction);
    }
    unsigned char stored(unsigned index, unsigned part = 0) { return multi.parts[part].param8.getValue(index); }

    // Collects what it is told, also when the value has stayed the same.
    void watch(CSimpleNotifier& watcher, const Address& address)
    {
        watcher.memApi = &memory;
        watcher.setMemAPIaddress(address.element, address.parameter, address.channel);
        watcher.attached = true;
        watcher.connectMemAPI();
        watcher.setAlwaysUpdate(true);
        QObject::connect(&watcher, &CSimpleNotifier::valueChanged, [this](int told) { values.append(told); });
    }

    CAppServer* server = CAppServer::Instance();
    EvtSrv::EventPortManager manager;
    CMA::MultiParameterModel multi{&manager};
    MultiMemory memory;
    QList<int> values;
};

} // namespace

TEST_F(ModelService, NamesStandForAddressesInTheirContext)
{
    memory.addNamedAddressMap("07part", "volume", 9, Volume);
    const struct {
        const char* name;
        std::vector<IMemAPI::TSingleAddress> addresses;
    } cases[] = {
        {"00part/volume", {{{Part, 0, Volume}, 0, 16}}},
        {"0Fpart/volume", {{{Part, 15, Volume}, 0, 16}}},
        {"FEpart/volume", {{{Part, -2, Volume}, 0, 16}}},
        {"FDpart/volume", {{{Part, -3, Volume}, 0, 16}}},
        {"FCpart/volume", {{{Part, -4, Volume}, 0, 16}}},
        {"FE07part/volume", {{{9, -2, Volume}, 0, 0}}},
        {"00state/mode;FEpart/output", {{{State, 0, 1}, 0, 1}, {{Part, -2, Output}, 0, 16}}},
        {"01state/mode", {}}, // there is only one
        {"10part/volume", {}},
        {"00part/loudness;part/volume;FE;0;", {}},
        {"", {}},
    };
    for (const auto& [name, addresses] : cases) {
        const QString namedAddress = name;
        IMemAPI::TCompleteAddress result;
        result.entries.resize(3);
        EXPECT_EQ(memory.MAPI_parse(result, &namedAddress), addresses.empty() ? E_FAIL : S_OK) << name;
        EXPECT_EQ(result.entries, addresses) << name;
    }
}

TEST_F(ModelService, ValuesWithGapsCountAsPlacesInTheirList)
{
    const short part = 3;
    EXPECT_EQ(memory.MAPI_getIndParamMax(Part, Output, part, nullptr), 25);
    EXPECT_EQ(set(Part, Output, 25, part), S_OK);
    EXPECT_EQ(stored(CMA::PartParam8::kOutputSelect, part), 127);
    EXPECT_EQ(value(Part, Output, part), 25);
    int raw = 0;
    EXPECT_EQ(memory.MAPI_getIndParamDirectMemAPI(raw, Part, Output, part), S_OK);
    EXPECT_EQ(raw, 127);

    QString text;
    EXPECT_EQ(memory.MAPI_getDisplayStringForValue(part, 7, &text, nullptr, 25, 0, Part, Output), S_OK);
    EXPECT_EQ(text, "L&R");
}

TEST_F(ModelService, StoresWhatIsInRangeAndNew)
{
    EXPECT_EQ(set(Part, Volume, 1000), S_OK);
    EXPECT_EQ(stored(CMA::PartParam8::kVolume), 127);
    set(Part, Volume, -1);
    EXPECT_EQ(stored(CMA::PartParam8::kVolume), 0);
    set(State, 1, 7);
    EXPECT_EQ(value(State, 1), 6);

    memory.changes = 0;
    set(Part, Volume, 0);
    EXPECT_EQ(memory.changes, 0);
    memory.addForceUpdateMap(Part, Volume, 0);
    set(Part, Volume, 0);
    EXPECT_EQ(memory.changes, 1);
}

TEST_F(ModelService, UnknownAddressesFailHarmlessly)
{
    for (const Address& unknown : {Address{-1, -1, -1}, {Part, 16, Volume}, {Part, 0, 99}, {500, 0, 1}, {0, 0, 0}}) {
        LONG status = S_OK;
        EXPECT_EQ(memory.MAPI_getIndParam(unknown.element, unknown.parameter, unknown.channel, false, &status), 0);
        EXPECT_EQ(status, E_FAIL);
        EXPECT_EQ(set(unknown.element, unknown.parameter, 1, unknown.channel), E_FAIL);
        QString text;
        bool hasName = true;
        EXPECT_EQ(memory.MAPI_getParamName(unknown.element, unknown.parameter, unknown.channel, text, hasName), E_FAIL);
        EXPECT_FALSE(hasName);
        EXPECT_EQ(memory.MAPI_setStringParam(unknown.element, unknown.parameter, unknown.channel, "x"), E_FAIL);
        memory.updateInside(unknown.element, unknown.parameter, unknown.channel);
    }
}

TEST_F(ModelService, WatchersWaitWhileUpdatesAreOff)
{
    CSimpleNotifier volume;
    CSimpleNotifier mode;
    watch(volume, {Part, 2, Volume});
    watch(mode, {State, 0, 1});

    memory.MAPI_setUpdatesEnabled(false);
    memory.MAPI_setUpdatesEnabled(false);
    memory.changes = 0;
    for (const int newValue : {1, 2, 3})
        set(Part, Volume, newValue, 2);
    set(State, 1, 0);
    EXPECT_EQ(memory.changes, 3); // the framework itself does not wait
    memory.MAPI_setUpdatesEnabled(true);
    letPass(50);
    EXPECT_FALSE(memory.MAPI_isUpdatesEnabled());
    EXPECT_EQ(values, QList<int>());

    memory.MAPI_setUpdatesEnabled(true);
    EXPECT_TRUE(memory.MAPI_isUpdatesEnabled());
    EXPECT_TRUE(waitUntil([&] { return values.size() == 2; }));
    letPass(50);
    EXPECT_EQ(values, QList<int>({3, 0}));
}

TEST_F(ModelService, ANewEffectTypeShowsItsOwnParameters)
{
    constexpr short Type = CMA::EffectParam16::kTypeIndex + 1;
    CSimpleNotifier type;
    watch(type, {Chorus, 0, Type});

    const auto titles = [&] {
        QStringList result;
        for (short number = 6; number <= 21; ++number) {
            QString title;
            bool hasTitle = false;
            EXPECT_EQ(memory.MAPI_getParamName(Chorus, number, 0, title, hasTitle), S_OK);
            EXPECT_EQ(hasTitle, !title.isEmpty());
            if (hasTitle)
                result.append(title);
        }
        return result;
    };
    set(Chorus, Type, 1);
    const QStringList before = titles();
    EXPECT_TRUE(waitUntil([&] { return values.contains(1); }));
    set(Chorus, Type, 9);
    EXPECT_TRUE(waitUntil([&] { return values.contains(9); }));
    EXPECT_NE(titles(), before);
    EXPECT_LT(titles().size(), 16);
}

TEST_F(ModelService, NamesHoldWhatTheDeviceCanShow)
{
    ASSERT_TRUE(memory.MAPI_isStringParam(Name, 1, 0));
    EXPECT_FALSE(memory.MAPI_isStringParam(Part, Volume, 0));
    EXPECT_EQ(memory.MAPI_setStringParam(Name, 1, 0, "Fl\u00FCgel\n123456789012345"), S_OK);
    QString name;
    memory.MAPI_getStringParam(Name, 1, 0, name);
    EXPECT_EQ(name, "Fl?gel?1234567890123");
}

TEST_F(ModelService, TitlesAndPathsAreThoseOfTheModel)
{
    multi.setName("Multi");
    multi.parts[1].setName("Part2");
    multi.parts.setName(nullptr);
    multi.parts[1].param8.setName(nullptr);
    QString path;
    EXPECT_EQ(memory.MAPI_getParamPath(Part, Volume, 1, path), S_OK);
    EXPECT_EQ(path, "Multi Part2");

    QString title;
    bool hasTitle = false;
    memory.MAPI_getParamName(Part, Volume, 1, title, hasTitle);
    EXPECT_EQ(title, "Volume");
    memory.addParamNameMap(State, 1, "Mode");
    memory.MAPI_getParamName(State, 1, 0, title, hasTitle);
    EXPECT_EQ(title, "Mode");

    memory.addInsideValNameMap(State, 1, [](int value) { return QString("mode %1").arg(value); });
    QString text;
    memory.MAPI_getDisplayStringForValue(0, 0, &text, nullptr, 4, 0, State, 1);
    EXPECT_EQ(text, "mode 4");
    memory.MAPI_getDisplayStringForValue(1, 0, &text, nullptr, 4, 0, Part, Volume);
    EXPECT_EQ(text, "4");
}

TEST_F(ModelService, RecordsBringNumbersAndNamesBack)
{
    set(Part, Output, 25, 4);
    memory.MAPI_setStringParam(Name, 1, 0, "Before");
    TParamInfo output{Part, 4, Output, 0, {}};
    TParamInfo name{Name, 0, 1, 0, {}};
    ASSERT_EQ(memory.getParamInfo(output), S_OK);
    ASSERT_EQ(memory.getParamInfo(name), S_OK);
    EXPECT_EQ(output.variant, QVariant(25));

    set(Part, Output, 0, 4);
    memory.MAPI_setStringParam(Name, 1, 0, "After");
    EXPECT_EQ(memory.setParamInfo(output), S_OK);
    EXPECT_EQ(memory.setParamInfo(name), S_OK);
    EXPECT_EQ(value(Part, Output, 4), 25);
    EXPECT_STREQ(multi.common.name.getString(), "Before");
}
