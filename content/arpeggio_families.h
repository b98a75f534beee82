#pragma once

#include <filesystem>
#include <map>

#include "text_tables.h"

// The arpeggio types that belong together, and the voice that the device plays them with. Their names are a table of
// their own.
struct ArpeggioFamily {
    unsigned firstType = 0;
    std::string voice;
    TableLine line;
};

class ArpeggioFamilies {
public:
    ArpeggioFamilies(const std::filesystem::path& path, unsigned typeSum);

    // Throws a TableError for the line that asks when there is no such family.
    [[nodiscard]] const ArpeggioFamily& find(const std::string& name, const TableLine& line) const;
    // In the order of their types.
    [[nodiscard]] const std::vector<ArpeggioFamily>& getAll() const { return m_families; }

private:
    std::vector<ArpeggioFamily> m_families;
    std::map<std::string, std::size_t, std::less<>> m_names;
};
