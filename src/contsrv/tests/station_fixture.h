/*
 * Replaces the conversions of a StationServer by simple ones whose effect a test can read back.
 * Contents get a text label in front of their bytes, and the label also tells which of the two
 * conversion methods ran. Waveforms are built from records of 64 bytes, while samples and new
 * waveform numbers are collected in public members that a test looks at after loading.
 */
#pragma once

#include <memory>
#include <string>

#include <gtest/gtest.h>

#include "content_service/data_file.h"
#include "contsrv/station_server.h"

// Converts a content only by writing its type before it. So a test sees which type it would have been converted as.
struct LabellingServer : ContSrv::StationServer {
    using StationServer::StationServer;

    ContSrv::_ContSrvResult convertContent(ContSrv::_ContType type, ContSrv::Data* source,
                                           ContSrv::Data* target) override
    {
        // Masters keep the conversion of the base class, so no label tells that they came through
        // here.
        if (type == ContSrv::ContType_Master)
            return StationServer::convertContent(type, source, target);
        return label(std::to_string(type) + ":", source, target);
    }
    ContSrv::_ContSrvResult convertContentAlternateSystem(ContSrv::_ContType type, ContSrv::Data* source,
                                                          ContSrv::Data* target) override
    {
        return label("other " + std::to_string(type) + ":", source, target);
    }
    ContSrv::_ContSrvResult convertWaveform(ContSrv::Data* source, ContSrv::WaveformData* target) override
    {
        unsigned short sum;
        source->read(&sum, 1);
        for (; sum > 0; --sum) {
            // A record that is cut short ends the conversion with a read error, and the keybanks
            // added before it stay in the target.
            unsigned char record[64];
            if (source->read(record, sizeof(record)) != sizeof(record))
                return ContSrv::ContSrvResult_ReadError;
            ContSrv::WaveformData::Keybank keybank;
            keybank.rootKey = record[0];
            target->addKeybank(keybank);
        }
        return ContSrv::ContSrvResult_Success;
    }
    // Compares counts only: there must be as many wave blocks as keybanks. No address is stored in
    // the waveform.
    ContSrv::_ContSrvResult setKeybankWaveAddresses(ContSrv::WaveformData* waveform,
                                                    const std::vector<ContSrv::WaveBlock>& blocks) override
    {
        return blocks.size() == waveform->getKeybankSum() ? ContSrv::ContSrvResult_Success
                                                          : ContSrv::ContSrvResult_FormatError;
    }
    ContSrv::_ContSrvResult remapVoiceWaveforms(ContSrv::Data*,
                                                const std::map<unsigned int, unsigned int>& numbers) override
    {
        // Replaces the numbers of an earlier call, whereas the samples below grow from call to
        // call.
        waveformNumbers = numbers;
        return ContSrv::ContSrvResult_Success;
    }
    ContSrv::_ContSrvResult renameVoice(ContSrv::Data*, const char*) override { return ContSrv::ContSrvResult_Success; }
    ContSrv::_ContSrvResult writeWaveSamples(const unsigned char* bytes, unsigned int size, unsigned int,
                                             unsigned int) override
    {
        samples.append(reinterpret_cast<const char*>(bytes), size);
        return ContSrv::ContSrvResult_Success;
    }

    std::string samples;
    std::map<unsigned int, unsigned int> waveformNumbers;

private:
    // The label goes first and the payload follows unchanged: type 5 and the bytes "ab" give
    // "5:ab".
    static ContSrv::_ContSrvResult label(const std::string& text, ContSrv::Data* source, ContSrv::Data* target)
    {
        target->write(reinterpret_cast<const unsigned char*>(text.data()), static_cast<unsigned int>(text.size()));
        target->write(source->getPayload(), source->getSize());
        return ContSrv::ContSrvResult_Success;
    }
};
