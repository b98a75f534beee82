#include "text_tables.h"

#include <fstream>

TableError::TableError(const TableLine& line, const std::string& fault)
    : std::runtime_error(line.file + ":" + std::to_string(line.number) + ": " + fault)
{
}

std::string trimmed(std::string_view text)
{
    constexpr const char* blanks = " \t\r";
    const std::size_t first = text.find_first_not_of(blanks);
    if (first == std::string_view::npos)
        return {};
    return std::string(text.substr(first, text.find_last_not_of(blanks) - first + 1));
}

std::vector<std::string> split(std::string_view text, char separator)
{
    std::vector<std::string> parts;
    std::size_t end = 0;
    do {
        end = text.find(separator);
        parts.push_back(trimmed(text.substr(0, end)));
        text.remove_prefix(std::min(end, text.size() - 1) + 1);
    } while (end != std::string_view::npos);
    return parts;
}

std::string inQuotes(const std::string& text)
{
    return '"' + text + '"';
}

std::vector<TableLine> readTable(const std::filesystem::path& path)
{
    std::vector<TableLine> lines;
    std::ifstream file(path);
    TableLine line{path.string(), 0, false, {}, {}};
    if (!file)
        throw TableError(line, "the file cannot be read");
    for (std::string text; std::getline(file, text);) {
        ++line.number;
        line.text = trimmed(text);
        if (line.text.empty() || line.text[0] == '#')
            continue;
        line.isIndented = text[0] == ' ' || text[0] == '\t';
        line.columns = split(line.text, '|');
        lines.push_back(line);
    }
    return lines;
}

void FaultList::collect(const std::function<void()>& action)
{
    try {
        action();
    } catch (const TableError& fault) {
        m_faults.emplace_back(fault.what());
    }
}
