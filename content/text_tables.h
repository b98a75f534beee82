#pragma once

#include <filesystem>
#include <functional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

// The readable tables that the preset contents are made of. Each line is one entry, with its columns separated by "|".
// Lines that begin with "#" are remarks.
struct TableLine {
    std::string file;
    unsigned number = 0;
    bool isIndented = false;
    std::string text;                 // without the blanks around it
    std::vector<std::string> columns; // without the blanks around them
};

// A fault in a table. Its text begins with the file and the line, so that editors can jump there.
class TableError : public std::runtime_error {
public:
    TableError(const TableLine& line, const std::string& fault);
};

// Throws a TableError for a file that cannot be read.
std::vector<TableLine> readTable(const std::filesystem::path& path);

std::string trimmed(std::string_view text);
// Returns the parts between the separators, without the blanks around them.
std::vector<std::string> split(std::string_view text, char separator);
std::string inQuotes(const std::string& text);

// Collects faults, so that the generator can go on and show all of them in one run.
class FaultList {
public:
    void collect(const std::function<void()>& action);
    [[nodiscard]] const std::vector<std::string>& getFaults() const { return m_faults; }

private:
    std::vector<std::string> m_faults;
};
