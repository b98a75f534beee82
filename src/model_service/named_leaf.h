#pragma once

#include <string_view>

// A parameter of a group: its name, its number there, and the place of its value in a block of the device model.
struct NamedLeaf {
    std::string_view name;
    short parameter;
    short leaf;
};
