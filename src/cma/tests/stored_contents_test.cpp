#include <gtest/gtest.h>

#include "cma/job_tools/multi_content.h"
#include "cma/job_tools/voice_content.h"
#include "cma/tables/parameter_indexes.h"
#include "cma/tests/assistant_device.h"

using namespace CMA;

namespace {

constexpr unsigned fullConcertHall = 4;

void makeDrum(VoiceParameterModel& voice)
{
    voice.initialize(VoiceType_Drum);
    voice.elements[72].param8.setValue(19, VoiceElementParam8::kPan, false);
}

} // namespace

TEST(StoredContents, BringAVoiceBackWithWhatItPlaysWith)
{
    EvtSrv::EventPortManager manager;
    TemporaryCoreModel source(&manager);
    makeDrum(source.getVoiceModel(3));
    source.getMultiModel().reverb.param16.setValue(fullConcertHall, EffectParam16::kTypeIndex, true);
    source.getMultiModel().parts[3].eq.param8.setValue(50, PartEqParam8::kEqLowGain, false);
    ContSrv::Data data;
    writeVoiceContent(data, source, 3);

    TemporaryCoreModel target(&manager);
    ASSERT_TRUE(readVoiceContent(data, target, 0));
    EXPECT_EQ(target.getVoiceModel(0).getVoiceType(), VoiceType_Drum);
    EXPECT_EQ(target.getVoiceModel(0).elements[72].param8.getValue(VoiceElementParam8::kPan), 19);
    EXPECT_EQ(target.getMultiModel().reverb.param16.getValue(EffectParam16::kTypeIndex), fullConcertHall);
    EXPECT_EQ(target.getMultiModel().parts[0].eq.param8.getValue(PartEqParam8::kEqLowGain), 50);

    // In a multi, the effects belong to the multi.
    TemporaryCoreModel multi(&manager);
    ASSERT_TRUE(readVoiceContent(data, multi, 0, {.effects = false}));
    EXPECT_NE(multi.getMultiModel().reverb.param16.getValue(EffectParam16::kTypeIndex), fullConcertHall);
}

TEST(StoredContents, KeepWhatBelongsToTheMultiWhenItsVoiceIsStored)
{
    EvtSrv::EventPortManager manager;
    TemporaryCoreModel first(&manager);
    makeDrum(first.getVoiceModel(0));
    first.getMultiModel().parts[0].eq.param8.setValue(50, PartEqParam8::kEqLowGain, false);
    ContSrv::Data original;
    writeVoiceContent(original, first, 0);

    // The new voice has fewer elements than the one whose sections it takes over.
    TemporaryCoreModel second(&manager);
    second.getVoiceModel(0).initialize(VoiceType_Normal);
    ContSrv::Data stored;
    writeVoiceContent(stored, second, 0, {.effects = false}, &original);
    TemporaryCoreModel read(&manager);
    ASSERT_TRUE(readVoiceContent(stored, read, 0));
    EXPECT_EQ(read.getVoiceModel(0).getVoiceType(), VoiceType_Normal);
    EXPECT_EQ(read.getMultiModel().parts[0].eq.param8.getValue(PartEqParam8::kEqLowGain), 50);
}

TEST(StoredContents, AreOpenedAtAnyOfTheirSections)
{
    EvtSrv::EventPortManager manager;
    TemporaryCoreModel models(&manager);
    auto& voice = models.getVoiceModel(2);
    auto& multi = models.getMultiModel();
    auto& arpeggio = models.getArpeggioModel();
    voice.initialize(VoiceType_Normal);
    ContSrv::Data data;
    writeVoiceContent(data, models, 2);
    const struct {
        VoiceSection section;
        std::vector<ModelSrv::ModelPart*> following;
    } cases[] = {
        {VoiceSection::VoiceCommon, {&voice.common, &voice.insertion}},
        {VoiceSection::Insertion, {&voice.insertion, &multi.reverb}},
        {VoiceSection::Reverb, {&multi.reverb, &multi.chorus}},
        {VoiceSection::Chorus, {&multi.chorus}},
        {VoiceSection::Element, {&voice.elements[7], &multi.parts[2].eq}},
        {VoiceSection::PartEq, {&multi.parts[2].eq, &arpeggio.common}},
        {VoiceSection::ArpeggioCommon, {&arpeggio.common, &arpeggio.parts[2]}},
        {VoiceSection::ArpeggioPart, {&arpeggio.parts[2], &voice.audition}},
    };
    for (const auto& [section, following] : cases) {
        EXPECT_TRUE(seekContentSection(data, section, 7));
        EXPECT_TRUE(skipSections(data, following)) << unsigned(section);
    }
    EXPECT_FALSE(seekContentSection(data, VoiceSection::Element, 8));
    EXPECT_FALSE(seekContentSection(data, VoiceSection(5)));
    data.setUsedSize(data.getUsedSize() / 2);
    EXPECT_FALSE(seekContentSection(data, VoiceSection::ArpeggioPart));
}

TEST(StoredContents, ChangeNothingWhenTheyAreDamaged)
{
    AssistantDevice device(StmcSrv::StateTyp_GeneralMulti);
    CoreModel& models = device.tools.getCoreModel();
    ContSrv::Data voice;
    writeVoiceContent(voice, models, 0);
    ContSrv::Data multi;
    writeMultiContent(multi, models);
    ContSrv::Data system;
    writeSystemContent(system, models.getSystemModel());

    const auto readMulti = [&](ContSrv::Data& data) {
        const bool isWhole = isMultiContent(data, models);
        if (isWhole)
            readMultiContent(data, models);
        return isWhole;
    };
    const auto readAll = [&](ContSrv::Data& data) {
        return std::array{readVoiceContent(data, models, 0), readMulti(data), readSystemContent(data, models)};
    };
    EXPECT_EQ(readAll(voice), (std::array{true, false, false}));
    EXPECT_EQ(readAll(multi), (std::array{false, true, false}));
    EXPECT_EQ(readAll(system), (std::array{false, false, true}));

    auto& volume = models.getMultiModel().parts[0].param8;
    volume.setValue(99, PartParam8::kVolume, false);
    for (ContSrv::Data* data : {&voice, &multi, &system}) {
        for (const unsigned size : {data->getUsedSize() - 1, data->getUsedSize() / 2, 30u, 28u}) {
            data->setUsedSize(size);
            EXPECT_EQ(readAll(*data), (std::array{false, false, false})) << size;
        }
    }
    EXPECT_EQ(volume.getValue(PartParam8::kVolume), 99);
}
