/*
 * Covers the two holders of the parameter models. The sizes of the model images are added up and
 * compared with those of stored files. CoreModelServer must publish its models by name and start
 * with the insertion units shared out, while TemporaryCoreModel makes models on request and starts
 * with no unit given to part 0.
 */
#include <gtest/gtest.h>

#include "cma/model_updaters/core_model_server.h"
#include "cma/model_updaters/temporary_core_model.h"
#include "cma/tables/parameter_indexes.h"

namespace {

unsigned imageSize(const ModelSrv::ModelPart& part)
{
    return part.getMemorySize(ModelSrv::ModelPartIndex_All);
}

// Each image follows its size.
template <class... Parts> unsigned sectionSizes(const Parts&... parts)
{
    // The leading 0 keeps the sum valid for an empty list; the 4 is the size number before each
    // image.
    return (0 + ... + (4 + imageSize(parts)));
}

} // namespace

// Files of a multi and of voices have these sizes.
TEST(CoreModel, ImagesFillTheStoredFiles)
{
    EvtSrv::EventPortManager manager;
    CMA::TemporaryCoreModel core(&manager);
    auto& multi = core.getMultiModel();
    auto& arpeggio = core.getArpeggioModel();
    unsigned size = sectionSizes(multi.common, multi.reverb, multi.chorus, multi.insertion, multi.masterEq,
                                 multi.masterEffect, arpeggio.common);
    for (unsigned part = 0; part < 16; ++part)
        size += sectionSizes(multi.parts[part], arpeggio.parts[part]);
    for (auto& part : multi.audioInputParts)
        size += sectionSizes(part);
    // Added once per file, on top of the 4 bytes before each image.
    constexpr unsigned count = 4;
    EXPECT_EQ(size + count, 2372u);

    auto& voice = core.getVoiceModel(0);
    // A voice file also carries effects and settings that live in the multi and arpeggio models,
    // hence the mix of sources.
    size = sectionSizes(voice.common, voice.insertion, multi.reverb, multi.chorus, multi.parts[0].eq, arpeggio.common,
                        arpeggio.parts[0], voice.audition);
    // Both files share 500 bytes, and an element takes 144 with its size: 500 + 8 * 144 = 1652 and
    // 500 + 73 * 144 = 11012.
    EXPECT_EQ(size + count + 8 * sectionSizes(voice.elements[0]), 1652u);
    EXPECT_EQ(size + count + 73 * sectionSizes(voice.elements[0]), 11012u);
}

TEST(CoreModelServer, PublishesItsModelsAndSharesOutTheInsertionUnits)
{
    EvtSrv::EventPortManager manager;
    CMA::CoreModelServer core(&manager);
    const std::pair<const char*, ModelSrv::ModelRoot*> models[] = {
        {"Model_MultiParameter", &core.getMultiModel()},
        {"Model_WaveParameter", &core.getWaveformModel()},
        {"Model_ArpeggioParameter", &core.getArpeggioModel()},
        {"Model_SystemParameter", &core.getSystemModel()},
        {"Model_VoiceParameterPart1", &core.getVoiceModel(0)},
        {"Model_VoiceParameterPart16", &core.getVoiceModel(15)},
        {"Model_AdditionalParameter", &core.getAdditionalModel()},
    };
    for (const auto& [name, model] : models) {
        ModelSrv::ModelRoot* found = ModelSrv::ModelRoot::getModelClientProxy(&manager, name);
        // Compares addresses: a client must get the live model, not a copy.
        ASSERT_EQ(found, model) << name;
        found->releaseModel();
    }
    for (unsigned part = 0; part < 16; ++part) {
        const auto unit = core.getInsertionUnitTool().findUnitOfPart(part);
        // Eight units serve sixteen parts, so parts 0 to 7 start with the unit of their own number
        // and the others with none.
        EXPECT_EQ(unit, part < 8 ? std::optional(part) : std::nullopt);
        EXPECT_EQ(core.getMultiModel().parts[part].param8.getValue(CMA::PartParam8::kInsertionSwitch), part < 8);
    }
}

TEST(TemporaryCoreModel, MakesItsModelsWhenTheyAreAskedFor)
{
    EvtSrv::EventPortManager manager;
    CMA::TemporaryCoreModel core(&manager);
    // Asking twice must not make a second model.
    EXPECT_EQ(&core.getAdditionalModel(), &core.getAdditionalModel());
    auto& voice = core.getVoiceModel(5);
    EXPECT_EQ(&voice, &core.getVoiceModels().parts(5));
    EXPECT_EQ(voice.getPart(), 5u);

    for (const unsigned part : {3, 12})
        core.getMultiModel().parts[part].param8.setValue(1, CMA::PartParam8::kInsertionSwitch, false);
    // Units go out in the order in which parts are switched on. Part 3 came first, so part 12 gets
    // unit 1, even though setValue was told false.
    EXPECT_EQ(core.getInsertionUnitTool().findUnitOfPart(12), 1u);
    EXPECT_EQ(core.getInsertionUnitTool().findUnitOfPart(0), std::nullopt);
}
