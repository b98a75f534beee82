/*
 * Assembles binary contents from letters, numbers and patches, then runs them through one method
 * of the converter. The fixture wraps the bytes in a source, rewound to its start, and copies
 * whatever the target holds into a byte vector. Tests can therefore check both the returned result
 * and the converted bytes.
 */
#pragma once

#include <vector>

#include <gtest/gtest.h>

#include "contsrv/conversion/content_converter.h"

using Bytes = std::vector<unsigned char>;

inline Bytes operator+(Bytes first, const Bytes& second)
{
    first.insert(first.end(), second.begin(), second.end());
    return first;
}

inline Bytes text(const std::string& letters)
{
    return Bytes(letters.begin(), letters.end());
}

inline Bytes number(unsigned int value)
{
    return {static_cast<unsigned char>(value >> 24), static_cast<unsigned char>(value >> 16),
            static_cast<unsigned char>(value >> 8), static_cast<unsigned char>(value)};
}

inline void put(Bytes& bytes, std::size_t position, const Bytes& part)
{
    // Bytes only grow here: 2 bytes put at 5 into 4 make 7, with a zero at 4.
    bytes.resize(std::max(bytes.size(), position + part.size()));
    std::copy(part.begin(), part.end(), bytes.begin() + static_cast<std::ptrdiff_t>(position));
}

// Converts contents of the previous series that are given as plain bytes.
class OldContents : public testing::Test {
protected:
    using Conversion = ContSrv::_ContSrvResult (ContSrv::ContentConverter::*)(ContSrv::Data*, ContSrv::Data*);

    static ContSrv::Data makeData(const Bytes& bytes)
    {
        ContSrv::Data data;
        data.write(bytes.data(), static_cast<unsigned int>(bytes.size()));
        data.seekPayload(0);
        return data;
    }

    int convert(Conversion conversion, const Bytes& bytes)
    {
        ContSrv::Data source = makeData(bytes);
        ContSrv::Data target;
        const int result = (converter.*conversion)(&source, &target);
        // The copy is taken on failure too, so a test can check that nothing was put out.
        converted.assign(target.getPayload(), target.getPayload() + target.getSize());
        return result;
    }

    EvtSrv::EventPortManager manager;
    ContSrv::ContentConverter converter{&manager, {}};
    Bytes converted;
};
