/*
 * Feeds the content converter with records that are cut off or full of random values, for each
 * kind of content in one table. The first test expects a read error and an empty target if even
 * one byte is missing. The second loads each converted content into fresh models, stores it again
 * and compares the result of two converters that met the records in opposite order.
 */
#include <random>

#include "contsrv/tests/conversion_device.h"

using namespace CMA;
using ContSrv::ContentConverter;

namespace {

struct Kind {
    ConversionDevice::Conversion conversion;
    unsigned size; // up to the last field
    bool (*load)(ContSrv::Data& content, CoreModel& models);
    void (*store)(ContSrv::Data& content, CoreModel& models);
};

bool loadVoice(ContSrv::Data& content, CoreModel& models)
{
    return readVoiceContent(content, models, 0);
}

void storeVoice(ContSrv::Data& content, CoreModel& models)
{
    writeVoiceContent(content, models, 0);
}

void storeSystem(ContSrv::Data& content, CoreModel& models)
{
    writeSystemContent(content, models.getSystemModel());
}

const Kind kinds[] = {
    {&ContentConverter::convertNormalVoice, 0x138 + 4 * 159, loadVoice, storeVoice},
    {&ContentConverter::convertDrumVoice, 0x109 + 73 * 50, loadVoice, storeVoice},
    {&ContentConverter::convertPerformance, 0x303 + 2 * 8, loadMulti, writeMultiContent},
    {&ContentConverter::convertMixing, 0x5BB + 2 * 8, loadMulti, writeMultiContent},
    {&ContentConverter::convertSystemSetup, 0x614, readSystemContent, storeSystem},
    {&ContentConverter::convertAlternateSystemSetup, 0x221, readSystemContent, storeSystem},
};

// What this device has of a record, once it is loaded.
std::string converted(const Kind& kind, ContSrv::Data record, ContentConverter& converter,
                      EvtSrv::EventPortManager& manager)
{
    // record is a copy, since a conversion may change its source and each record is converted
    // twice.
    ContSrv::Data content;
    EXPECT_EQ((converter.*kind.conversion)(&record, &content), ContSrv::ContSrvResult_Success);
    // New models for each call, so that no value of an earlier content can hide one that this
    // content fails to set.
    TemporaryCoreModel models(&manager);
    EXPECT_TRUE(kind.load(content, models));
    ContSrv::Data stored;
    kind.store(stored, models);
    return {stored.getPayload(), stored.getPayload() + stored.getSize()};
}

} // namespace

TEST(AnyRecord, GivesNothingWhenItIsCutOff)
{
    ConversionDevice device;
    for (const Kind& kind : kinds) {
        // For the system setup of 0x614 bytes, these are 1555, 778 and 0. That the full size is
        // enough is shown by the next test.
        for (const unsigned size : {kind.size - 1, kind.size / 2, 0u}) {
            Record record(size);
            ContSrv::Data nothing;
            EXPECT_EQ((device.converter.*kind.conversion)(&record, &nothing), ContSrv::ContSrvResult_ReadError);
            EXPECT_EQ(nothing.getSize(), 0u);
        }
    }
}

// Records with any values, each converted after others.
TEST(AnyRecord, GivesAContentOfItsOwn)
{
    EvtSrv::EventPortManager manager;
    // Both converters live through all rounds. The drum voice follows the normal voice in one and
    // the performance in the other, so anything kept from an earlier record would make the
    // contents differ.
    ContentConverter forwards(&manager, {1, 1, 3});
    ContentConverter backwards(&manager, {1, 1, 3});
    // The fixed seed gives the same records in each run, so a failure can be repeated.
    std::mt19937 random(25);
    for (int round = 0; round < 10; ++round) {
        std::vector<Record> records;
        // Without std::ref, generate_n would work on a copy of the generator, and all records
        // would start with the same values.
        for (const Kind& kind : kinds)
            std::generate_n(records.emplace_back(kind.size).getPayload(), kind.size, std::ref(random));
        std::array<std::string, std::size(kinds)> contents;
        for (unsigned kind = 0; kind < std::size(kinds); ++kind)
            contents[kind] = converted(kinds[kind], records[kind], forwards, manager);
        // The index is unsigned, so it is compared before it is lowered; the body sees 5 down to
        // 0.
        for (unsigned kind = std::size(kinds); kind-- > 0;)
            EXPECT_TRUE(contents[kind] == converted(kinds[kind], records[kind], backwards, manager)) << kind;
    }
}
