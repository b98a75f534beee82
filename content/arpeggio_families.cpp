/*
 * Reads arpeggio families from a table whose first types must rise, and finds them by name.
 */
#include "arpeggio_families.h"

#include <charconv>

ArpeggioFamilies::ArpeggioFamilies(const std::filesystem::path& path, unsigned typeSum)
{
    for (const TableLine& line : readTable(path)) {
        if (line.columns.size() != 3)
            throw TableError(line, "a family is: first type | name | voice");
        const std::string& text = line.columns[0];
        unsigned firstType = 0;
        std::from_chars(text.data(), text.data() + text.size(), firstType);
        // Types must rise strictly: after a family that begins at 5, the next begins at 6 or
        // later. Text without a number leaves 0, which is refused too.
        const unsigned least = m_families.empty() ? 1 : m_families.back().firstType + 1;
        if (firstType < least || firstType > typeSum || (m_families.empty() && firstType != 1))
            throw TableError(line, inQuotes(text) + " does not follow the types before it");
        // The index is that of the family added below, so this must come before push_back.
        if (!m_names.emplace(line.columns[1], m_families.size()).second)
            throw TableError(line, inQuotes(line.columns[1]) + " is there twice");
        m_families.push_back({firstType, line.columns[2], line});
    }
}

const ArpeggioFamily& ArpeggioFamilies::find(const std::string& name, const TableLine& line) const
{
    const auto found = m_names.find(name);
    if (found == m_names.end())
        throw TableError(line, "unknown arpeggio family " + inQuotes(name));
    return m_families[found->second];
}
