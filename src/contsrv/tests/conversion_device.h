#pragma once

#include <algorithm>
#include <ranges>

#include <gtest/gtest.h>

#include "cma/job_tools/multi_content.h"
#include "cma/job_tools/voice_content.h"
#include "cma/models/temporary_core_model.h"
#include "cma/tables/parameter_indexes.h"
#include "contsrv/conversion/content_converter.h"

// A record of the previous series: zeros but for the bytes that a test names.
struct Record : ContSrv::Data {
    using Bytes = std::initializer_list<unsigned char>;

    Record(unsigned size, std::initializer_list<std::pair<unsigned, Bytes>> fields)
    {
        setUsedSize(HeaderSize + size);
        for (const auto& [offset, bytes] : fields)
            std::ranges::copy(bytes, getPayload() + offset);
    }
};

// The converter, and this device's models to load what comes out of it.
struct ConversionDevice {
    using Conversion = ContSrv::_ContSrvResult (ContSrv::ContentConverter::*)(ContSrv::Data*, ContSrv::Data*);

    ConversionDevice() { models.getVoiceModel(0).initialize(CMA::VoiceType_Normal); }

    // Converts it and loads it as the voice of the first part.
    CMA::VoiceParameterModel& loadVoice(Conversion conversion, ContSrv::Data& record)
    {
        content = ContSrv::Data();
        EXPECT_EQ((converter.*conversion)(&record, &content), ContSrv::ContSrvResult_Success);
        EXPECT_TRUE(readVoiceContent(content, models, 0));
        return models.getVoiceModel(0);
    }

    EvtSrv::EventPortManager manager;
    ContSrv::ContentConverter converter{&manager, {1, 1, 3}};
    CMA::TemporaryCoreModel models{&manager};
    ContSrv::Data content;
};
