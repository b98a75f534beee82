#pragma once

#include <span>

// Converts a record of the previous series into parameters of this device: a table lists the fields, and one loop sets
// them.
namespace ContSrv {

struct Field {
    unsigned int parameter;
    unsigned char (*read)(const unsigned char* record, unsigned int offset);
    unsigned int offset; // for constant, the value itself
};

template <class Parameters>
void setFields(Parameters& parameters, std::span<const Field> fields, const unsigned char* record)
{
    for (const Field& field : fields)
        parameters.setValue(field.read(record, field.offset), field.parameter, false);
}

// The ways in which records hold a value.

inline unsigned char constant(const unsigned char*, unsigned int value)
{
    return static_cast<unsigned char>(value);
}

inline unsigned char byteAt(const unsigned char* record, unsigned int offset)
{
    return record[offset];
}

template <int shift> unsigned char shiftedAt(const unsigned char* record, unsigned int offset)
{
    return static_cast<unsigned char>(record[offset] + shift);
}

template <unsigned int bit> unsigned char bitAt(const unsigned char* record, unsigned int offset)
{
    return record[offset] >> bit & 1;
}

// Reads two bytes of seven bits.
inline unsigned short pairAt(const unsigned char* record, unsigned int offset)
{
    return static_cast<unsigned short>((record[offset] & 0x7F) << 7 | (record[offset + 1] & 0x7F));
}

// Reads eight bits, which are spread over two bytes.
inline unsigned char wideAt(const unsigned char* record, unsigned int offset)
{
    return static_cast<unsigned char>(pairAt(record, offset));
}

// Reads a gain that was never set as 0 dB.
unsigned char eqGainAt(const unsigned char* record, unsigned int offset);
unsigned char knobFunctionAt(const unsigned char* record, unsigned int offset);
unsigned char controllerDestinationAt(const unsigned char* record, unsigned int offset);

// With the sanitizers, the compiler can't compare functions while compiling, and this is always false.
constexpr bool isSame(decltype(Field::read) one, decltype(Field::read) other)
{
    return __builtin_constant_p(one == other) && one == other;
}

// Checks that no two fields read the same place in the same way. A wrong offset mostly belongs to another field.
constexpr bool readsNoPlaceTwice(std::span<const Field> fields)
{
    for (std::size_t i = 0; i < fields.size(); ++i)
        for (std::size_t other = 0; other < i; ++other)
            if (fields[i].offset == fields[other].offset && isSame(fields[i].read, fields[other].read)
                && !isSame(fields[i].read, constant))
                return false;
    return true;
}

} // namespace ContSrv
