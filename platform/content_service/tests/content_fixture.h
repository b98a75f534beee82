#pragma once

#include <memory>
#include <string>

#include <gtest/gtest.h>

#include "content_service/server.h"
#include "content_service/work.h"

// A content server over a small factory and user area, as an editor instance registers them.
class ContentFixture : public testing::Test {
protected:
    ContentFixture()
    {
        setFile("Preset/contents/voice.cfg",
                catalog({entry(0x3F0000, "0:256:Full Concert Grand", "Full Concert Grand.vce"),
                         entry(0x7F0000, "192:256:Standard Kit", "Standard Kit.vce")}),
                true);
        setFile("Preset/contents/voice/Full Concert Grand.vce", "grand", true);
        setFile("Preset/contents/arpeggio.cfg", catalog({entry(1, "15:MA_First", ""), entry(2, "31:Second", "")}),
                true);
        setFile("Preset/contents/template.cfg", catalog({entry(0, "First Multi", "000-Template.mlt")}), true);
        setUserArea();
    }

    ~ContentFixture() override { ContSrv::File::remove((root + "/*").c_str()); }

    void setUserArea()
    {
        setFile("UserTemplate/contents/current/voice.cfg",
                catalog({entry(0x3F0800, "16:256:User One", "3F0800-Voice.vce")}), false);
        setFile("UserTemplate/contents/current/voice/3F0800-Voice.vce", "user one", false);
    }

    static std::string number(unsigned int value)
    {
        std::string bytes;
        for (int shift = 24; shift >= 0; shift -= 8)
            bytes += static_cast<char>(value >> shift);
        return bytes;
    }

    static std::string entry(unsigned int contentNumber, const std::string& text, const std::string& fileName)
    {
        const std::string body = number(contentNumber) + '\0' + text + '\0' + fileName + '\0';
        return "Entr" + number(static_cast<unsigned int>(body.size())) + body;
    }

    static std::string catalog(const std::vector<std::string>& entries)
    {
        std::string bytes = "PChd" + number(4) + number(static_cast<unsigned int>(entries.size()));
        for (const auto& one : entries)
            bytes += one;
        return bytes;
    }

    void setFile(const std::string& path, const std::string& contents, bool fixed)
    {
        const auto* bytes = reinterpret_cast<const unsigned char*>(contents.data());
        const auto size = static_cast<unsigned int>(contents.size());
        (fixed ? ContSrv::File::setFixedFile : ContSrv::File::setFile)((root + "/" + path).c_str(), bytes, size);
    }

    void storeVoice(unsigned int contentNumber, const std::string& name, const std::string& contents)
    {
        std::string path;
        ASSERT_EQ(work.getDataFilePath(ContSrv::ContType_Voice, contentNumber, path), 1);
        ContSrv::DataFile* file = work.openDataFile(path, ContSrv::OpenMode_Write);
        ASSERT_NE(file, nullptr);
        ContSrv::Data* data = file->openData();
        data->write(reinterpret_cast<const unsigned char*>(contents.data()),
                    static_cast<unsigned int>(contents.size()));
        EXPECT_EQ(file->closeData(data), 1);
        EXPECT_EQ(work.closeDataFile(file, 0), 1);
        EXPECT_EQ(work.setContentName(ContSrv::ContType_Voice, contentNumber, name, false), 1);
    }

    // "name = contents", or the result when there is no such voice.
    std::string voice(unsigned int contentNumber)
    {
        std::string name, path;
        const auto result = work.getContentName(ContSrv::ContType_Voice, contentNumber, name);
        if (result != 1)
            return std::to_string(result) + name;
        work.getDataFilePath(ContSrv::ContType_Voice, contentNumber, path);
        const std::unique_ptr<ContSrv::Data> data(ContSrv::DataFile(path.c_str(), ContSrv::OpenMode_Read).openData());
        return name + " = "
               + (data ? std::string(reinterpret_cast<char*>(data->getPayload()), data->getSize()) : "no file");
    }

    const std::string root = "/CORDA-UNIT KV1";
    EvtSrv::EventPortManager manager;
    ContSrv::Server server{
        &manager, 128, 20, 0, 1, 0, 0, 0, (root + "/Preset").c_str(), (root + "/UserTemplate").c_str(), true};
    ContSrv::Work work{&manager, ContSrv::cmsName};
};
