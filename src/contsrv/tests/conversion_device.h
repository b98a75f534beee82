#pragma once

#include <algorithm>
#include <ranges>

#include <gtest/gtest.h>

#include "cma/job_tools/multi_content.h"
#include "cma/job_tools/voice_content.h"
#include "cma/model_updaters/temporary_core_model.h"
#include "cma/tables/parameter_indexes.h"
#include "contsrv/conversion/content_converter.h"

using Values = std::vector<int>;

// The values of some parameters, in the order asked for.
template <class Parameters> Values valuesOf(const Parameters& parameters, const std::vector<unsigned>& indexes)
{
    Values values;
    for (const unsigned index : indexes)
        values.push_back(parameters.getValue(index));
    return values;
}

// A record of the previous series. All bytes are 0 except those that a test names.
struct Record : ContSrv::Data {
    using Bytes = std::vector<unsigned char>;

    explicit Record(unsigned size, const std::vector<std::pair<unsigned, Bytes>>& fields = {})
    {
        setUsedSize(HeaderSize + size);
        for (const auto& [offset, bytes] : fields)
            std::ranges::copy(bytes, getPayload() + offset);
    }
};

inline bool loadMulti(ContSrv::Data& content, CMA::CoreModel& models)
{
    const bool isWhole = isMultiContent(content, models);
    if (isWhole)
        readMultiContent(content, models);
    return isWhole;
}

// The converter, and this device's models to load what comes out of it.
struct ConversionDevice {
    using Conversion = ContSrv::_ContSrvResult (ContSrv::ContentConverter::*)(ContSrv::Data*, ContSrv::Data*);

    ContSrv::Data convert(Conversion conversion, ContSrv::Data& record)
    {
        ContSrv::Data content;
        EXPECT_EQ((converter.*conversion)(&record, &content), ContSrv::ContSrvResult_Success);
        return content;
    }

    // The voice of the first part, to which it is loaded.
    CMA::VoiceParameterModel& convertVoice(Conversion conversion, ContSrv::Data& record)
    {
        ContSrv::Data content = convert(conversion, record);
        EXPECT_TRUE(readVoiceContent(content, models, 0));
        return models.getVoiceModel(0);
    }

    CMA::MultiParameterModel& convertMulti(Conversion conversion, ContSrv::Data& record)
    {
        ContSrv::Data content = convert(conversion, record);
        EXPECT_TRUE(loadMulti(content, models));
        return models.getMultiModel();
    }

    EvtSrv::EventPortManager manager;
    ContSrv::ContentConverter converter{&manager, {1, 1, 3}};
    CMA::TemporaryCoreModel models{&manager};
};
