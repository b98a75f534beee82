#include <gtest/gtest.h>

#include "cma/models/additional_parameter_model.h"
#include "cma/models/arpeggio_parameter_model.h"
#include "cma/models/wave_parameter_model.h"

TEST(ArpeggioParameterModel, AtMostFourPartsPlay)
{
    EvtSrv::EventPortManager manager;
    CMA::ArpeggioParameterModel model(&manager);
    model.initialize(false, false, true);
    const auto isOn = [&](unsigned part) { return model.parts[part].param8.getValue(0) == 1; };
    const auto set = [&](unsigned part, unsigned char on) { model.parts[part].param8.setValue(on, 0, true); };

    for (const unsigned part : {1, 2, 3, 3, 16, 4, 5})
        set(part, 1);
    EXPECT_TRUE(isOn(4));
    EXPECT_FALSE(isOn(5));
    set(1, 0);
    set(5, 1);
    set(6, 1);
    EXPECT_TRUE(isOn(5));
    EXPECT_FALSE(isOn(6));

    model.initialize(false, false, false);
    for (const unsigned part : {6, 7, 8, 9})
        set(part, 1);
    EXPECT_TRUE(isOn(9));
}

TEST(ArpeggioParameterModel, LoadedPartsPlayInPlaceOfOthers)
{
    EvtSrv::EventPortManager manager;
    CMA::ArpeggioParameterModel model(&manager);
    model.initialize(false, false, true);
    const auto setAll = [&](std::initializer_list<unsigned> parts, unsigned char on) {
        for (const unsigned part : parts)
            model.parts[part].param8.setValue(on, 0, false);
    };
    setAll({0, 1, 2, 3}, 1);
    unsigned size = 0;
    unsigned char* image = model.createMemoryImage(size, nullptr, ModelSrv::ModelPartIndex_All);
    setAll({0, 1, 2, 3}, 0);
    setAll({12, 13, 14, 15}, 1);

    model.setMemoryImage(image, size, false, ModelSrv::ModelPartIndex_All);
    model.destroyMemoryImage(image);
    for (auto& part : model.parts)
        EXPECT_EQ(part.param8.getValue(0), part.getId() < 4) << part.getId();
    setAll({0}, 0);
    setAll({9}, 1);
    EXPECT_EQ(model.parts[9].param8.getValue(0), 1);
}

TEST(ArpeggioParameterModel, PartTenMayStartWithDrumPatterns)
{
    EvtSrv::EventPortManager manager;
    CMA::ArpeggioParameterModel model(&manager);
    for (const bool drums : {true, false}) {
        model.initialize(drums, false, false);
        EXPECT_EQ(model.parts[9].param16.getValue(4), drums ? 3826 : 0);
        EXPECT_EQ(model.parts[8].param16.getValue(0), 615);
    }
    EXPECT_EQ(model.common.param16.getValue(0), 90);
}

TEST(AdditionalParameterModel, ComparingBeginsAndEndsWithAnEditedSound)
{
    EvtSrv::EventPortManager manager;
    CMA::AdditionalParameterModel model(&manager);
    auto& voice = model.voice.parts[3].param8;
    auto& multi = model.multi.param8;
    const struct {
        unsigned char value;
        unsigned char stored;
    } steps[] = {{2, 0}, {1, 1}, {2, 2}, {0, 2}, {2, 2}, {1, 1}, {0, 0}};
    for (const auto& [value, stored] : steps) {
        voice.setValue(value, 0, false);
        multi.setValue(value, 5, false);
        EXPECT_EQ(voice.getValue(0), stored);
        EXPECT_EQ(multi.getValue(5), stored);
    }

    multi.setValue(1, 5, false);
    multi.setValue(2, 5, false);
    model.initialize(false);
    EXPECT_EQ(multi.getValue(5), 0);
    EXPECT_EQ(model.voice.param8.getValue(0), 63);
    EXPECT_EQ(model.anx.monitor[1].param8.getValue(7), 10);
}

TEST(WaveParameterModel, HasAsManyNodesAsAskedFor)
{
    EvtSrv::EventPortManager manager;
    CMA::WaveParameterModel model(&manager, {2, 3, 4});
    EXPECT_EQ(model.parts[1].elements[2].keybanks.size(), 4u);
    auto& sample = model.parts[0].elements[0].keybanks[0];
    model.enableUpdate(false);
    const unsigned char image[36] = {1};
    sample.param32.deserialize(image, ModelSrv::ModelPartIndex_All, &model, false);
    EXPECT_EQ(sample.param32.getValue(0), 0u);
    model.enableUpdate(true);
    sample.param32.deserialize(image, ModelSrv::ModelPartIndex_All, &model, false);
    EXPECT_EQ(sample.param32.getValue(0), 1u);
}
