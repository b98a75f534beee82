#pragma once

#include <filesystem>
#include <map>

#include "text_tables.h"

// Arpeggio types that belong together, and the voice that the device plays them with. Another table has the names of
// the types.
struct ArpeggioFamily {
    unsigned firstType = 0;
    std::string voice;
    TableLine line;
};

class ArpeggioFamilies {
public:
    ArpeggioFamilies(const std::filesystem::path& path, unsigned typeSum);

    // Returns the family of this name. If there is none, it throws a TableError for the line.
    [[nodiscard]] const ArpeggioFamily& find(const std::string& name, const TableLine& line) const;
    // All families in the order of their types.
    [[nodiscard]] const std::vector<ArpeggioFamily>& getAll() const { return m_families; }

private:
    std::vector<ArpeggioFamily> m_families;
    std::map<std::string, std::size_t, std::less<>> m_names;
};
