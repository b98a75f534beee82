/*
 * Carries identifiers between the component interfaces and Qt's QUuid, field by field, so a
 * conversion there and back gives an equal identifier.
 */
#pragma once

#include <cstdint>

#include <QUuid>

// A globally unique identifier as the component interfaces carry it.
struct GUID {
    // The members must stay public: ComObject takes a GUID as a template argument.
    std::uint32_t data1 = 0;
    std::uint16_t data2 = 0;
    std::uint16_t data3 = 0;
    std::uint8_t data4[8] = {};

    bool operator==(const GUID&) const = default;
};

inline QUuid uuidFromGuid(const GUID& guid)
{
    const auto* last = guid.data4;
    return QUuid(guid.data1, guid.data2, guid.data3, last[0], last[1], last[2], last[3], last[4], last[5], last[6],
                 last[7]);
}

inline GUID guidFromUuid(const QUuid& uuid)
{
    GUID guid{uuid.data1, uuid.data2, uuid.data3, {}};
    for (int i = 0; i < 8; ++i)
        guid.data4[i] = uuid.data4[i];
    return guid;
}
