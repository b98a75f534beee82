#pragma once

#include <array>
#include <cstddef>
#include <optional>

#include "cma/foundation/message_spec.h"
#include "cma/foundation/parameter_spec.h"
#include "cma/tables/display_texts.h"
#include "cma/tables/value_lists.h"

// The blocks are written as rows, one parameter each. While compiling, the functions here check the rows and
// turn them into the tables that the model reads.
namespace CMA {

inline constexpr int none = -1;

// Any constant list, with its length.
template <class Item> struct List {
    const Item* items = nullptr;
    std::size_t count = 0;

    constexpr List() = default;
    template <std::size_t length>
    constexpr List(const std::array<Item, length>& list) : items(list.data()), count(length)
    {
    }
};

template <class T> struct ParameterRow {
    unsigned index;
    const char* name;
    T min;
    T max;
    T centre;
    T initial;
    List<const char*> texts = {};
    unsigned char size = 0; // data bytes in a message
    int address = none;     // 0x370104 is 37 01 04
    int voiceAddress = none;
    List<T> values = {}; // the allowed values if the range has gaps
};

template <class T, std::size_t count> using Specs = std::array<ParamSpec<T>, count>;
template <std::size_t count> using Addresses = std::array<std::optional<Address>, count>;
template <std::size_t count> using Sizes = std::array<SysExSpec, count>;

constexpr void require(bool condition, const char* complaint)
{
    if (!condition)
        throw complaint;
}

template <std::size_t count, class T, std::size_t rowCount>
consteval Specs<T, count> specs(const ParameterRow<T> (&rows)[rowCount])
{
    Specs<T, count> specs;
    for (const ParameterRow<T>& row : rows) {
        require(row.min <= row.initial && row.initial <= row.max, "a default outside its range");
        const unsigned span = row.max - row.min;
        const unsigned valueSum = row.values.count ? row.values.count : span + (span < 0xFFFFFFFF);
        const std::size_t textSum = row.values.count ? valueSum : row.max + std::size_t{1};
        require(row.texts.count == 0 || row.texts.count >= textSum, "a value without a text");
        require(specs[row.index].valueSum == 0, "two parameters of one index");
        specs[row.index] = {row.name,   valueSum,    row.max,         row.min,
                            row.centre, row.initial, row.texts.items, row.values.items};
    }
    return specs;
}

constexpr Address addressOf(int number)
{
    return Address(number >> 16, number >> 8 & 0xFF, number & 0xFF);
}

template <std::size_t count, class T, std::size_t rowCount>
consteval Addresses<count> addresses(const ParameterRow<T> (&rows)[rowCount],
                                     int ParameterRow<T>::*column = &ParameterRow<T>::address)
{
    Addresses<count> addresses;
    for (const ParameterRow<T>& row : rows) {
        if (row.*column != none)
            addresses[row.index] = addressOf(row.*column);
    }
    return addresses;
}

template <std::size_t count, class T, std::size_t rowCount>
consteval Addresses<count> voiceAddresses(const ParameterRow<T> (&rows)[rowCount])
{
    return addresses<count>(rows, &ParameterRow<T>::voiceAddress);
}

// Many blocks have the same addresses in a drum voice as in a normal voice, except for the high byte.
template <std::size_t count> consteval Addresses<count> inDrumVoice(Addresses<count> addresses)
{
    for (std::optional<Address>& address : addresses) {
        if (address && address->high == 0x40)
            address->high = 0x46;
    }
    return addresses;
}

// Returns the sizes. Normal and drum voices share them, so there may be more than one list of rows.
template <std::size_t count, class... Rows> consteval Sizes<count> sizes(const Rows&... lists)
{
    Sizes<count> sizes;
    const auto add = [&sizes](const auto& rows) {
        for (const auto& row : rows) {
            unsigned char& size = sizes[row.index].size;
            require(size == 0 || size == row.size, "two sizes of one parameter");
            size = row.size;
        }
    };
    (add(lists), ...);
    return sizes;
}

// Returns one address for each character.
template <std::size_t length> consteval Addresses<length> nameAddresses(int first)
{
    Addresses<length> addresses;
    for (std::size_t i = 0; i < length; ++i)
        addresses[i] = addressOf(first + i);
    return addresses;
}

// An effect's bank select is sent with its LSB. The preset and the parameters follow. The type and the category exist
// only in the editor.
template <std::size_t count> consteval Addresses<count> effectAddresses(int first)
{
    Addresses<count> addresses;
    addresses[1] = addressOf(first);
    addresses[4] = addressOf(first + 2);
    for (std::size_t i = 5; i < count; ++i)
        addresses[i] = addressOf(first + 3 + 2 * (i - 5));
    return addresses;
}

template <std::size_t count> consteval Sizes<count> effectSizes()
{
    Sizes<count> sizes;
    sizes[1] = {2};
    sizes[4] = {1};
    for (std::size_t i = 5; i < count; ++i)
        sizes[i] = {2};
    return sizes;
}

} // namespace CMA
