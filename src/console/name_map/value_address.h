#pragma once

#include <span>

#include "console/name_map/parameter_groups.h"

consteval const ParameterGroup& groupNamed(std::string_view name)
{
    const auto group = std::ranges::find(parameterGroups, name, &ParameterGroup::name);
    return group != std::end(parameterGroups) ? *group : throw "there is no group of this name";
}

// A group that the compiler finds by its name.
struct GroupName {
    const ParameterGroup& group;

    consteval GroupName(const char* name) : group(groupNamed(name)) {}
};

// Where the memory interface finds a value, by the name that the pages use:
//
//     memory.setValue("kMultiPartParam8/kVolume", 100, part);
//
// A name that doesn't exist ends the compilation.
struct ValueAddress {
    short element;
    short parameter;

    consteval ValueAddress(const char* name)
    {
        const std::string_view whole = name;
        const std::size_t slash = std::min(whole.find('/'), whole.size() - 1);
        const ParameterGroup& group = groupNamed(whole.substr(0, slash));
        const ParameterList parameters = parametersOf(group);
        const auto found = std::ranges::find(parameters, whole.substr(slash + 1), &NamedLeaf::name);
        element = group.element;
        parameter = found != parameters.end() ? found->parameter : throw "the group has no parameter of this name";
    }

    constexpr explicit ValueAddress(short element, short parameter) : element(element), parameter(parameter) {}

    // The same value in one of the group's elements, which count from 0.
    constexpr ValueAddress ofElement(int number) const
    {
        return ValueAddress(static_cast<short>(element + number), parameter);
    }

    // The value so many parameters after this one.
    constexpr ValueAddress next(int places) const
    {
        return ValueAddress(element, static_cast<short>(parameter + places));
    }

    // The same value in the group's element 0.
    constexpr ValueAddress ofFirstElement() const
    {
        for (const ParameterGroup& group : parameterGroups)
            if (group.contains(element))
                return ValueAddress(group.element, parameter);
        return *this;
    }

    constexpr bool operator==(const ValueAddress&) const = default;
};

constexpr bool isOneOf(ValueAddress address, std::span<const ValueAddress> addresses)
{
    return std::ranges::find(addresses, address) != addresses.end();
}
