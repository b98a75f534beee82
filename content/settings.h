#pragma once

#include <map>
#include <optional>

#include "system_service/model_tree/parameter_set.h"
#include "text_tables.h"

// "Filter Cutoff Frequency = 90", "Reverb Send + 12": one parameter, called what the editor calls it. A value is the
// text that the editor shows or the number behind it. A step that is too long ends where the range ends, or where
// "Reverb Send - 12 to 30" says.
struct Setting {
    enum class Change { Value, Step };

    std::string scope; // whose parameter it is, such as "element"
    std::string parameter;
    Change change = Change::Value;
    std::string value;
    int step = 0;
    std::optional<int> end{}; // of the step
};

using Settings = std::vector<Setting>;

// The words that voices are described with, and what each of them sets. A word stands at the start of a line, its
// settings are indented below it: "scope: setting, setting". "use: word word" takes over other words.
class Words {
public:
    void load(const std::filesystem::path& path);

    // Throws a TableError for the line that asks when there is no such word.
    [[nodiscard]] const Settings& find(const std::string& word, const TableLine& line) const;
    // What several words set. "very" doubles the word behind it.
    [[nodiscard]] Settings describe(const std::string& words, const TableLine& line) const;

private:
    void addSettings(Settings& settings, const TableLine& line) const;

    std::map<std::string, Settings, std::less<>> m_words;
};

// "Upright (soft dark)"
struct Described {
    std::string name;
    std::string words;
};
Described readDescribed(const std::string& text, const TableLine& line);

bool isSameText(std::string_view left, std::string_view right); // whatever the blanks

// Sets it in the block of parameters. False when the block has no such parameter; throws std::out_of_range for a
// value that the parameter does not take.
template <class T> [[nodiscard]] bool apply(const Setting& setting, ModelSrv::ModelParameters<T>& parameters);

extern template bool apply(const Setting&, ModelSrv::ModelParameters<unsigned char>&);
extern template bool apply(const Setting&, ModelSrv::ModelParameters<unsigned short>&);
