#pragma once

#include <map>
#include <optional>

#include "system_service/model_tree/parameter_set.h"
#include "text_tables.h"

// Sets one parameter, as in "Filter Cutoff Frequency = 90" or "Reverb Send + 12". The names are those in the editor. A
// value is the text that the editor shows, or the number behind it. A step ends at the end of the parameter's range at
// the latest, or at the value in "Reverb Send - 12 to 30".
struct Setting {
    enum class Change { Value, Step };

    std::string scope; // what the parameter belongs to, such as "element"
    std::string parameter;
    Change change = Change::Value;
    std::string value;
    int step = 0;
    std::optional<int> end{}; // where the step ends at the latest
};

using Settings = std::vector<Setting>;

// The words that describe voices, and their settings. A word stands at the start of a line, and its settings are
// indented below it: "scope: setting, setting". "use: word word" takes over the settings of other words.
class Words {
public:
    void load(const std::filesystem::path& path);

    // Returns the settings of the word. If there is no such word, it throws a TableError for the line.
    [[nodiscard]] const Settings& find(const std::string& word, const TableLine& line) const;
    // Returns the settings of several words. "very" doubles the word after it.
    [[nodiscard]] Settings describe(const std::string& words, const TableLine& line) const;

private:
    void addSettings(Settings& settings, const TableLine& line) const;

    std::map<std::string, Settings, std::less<>> m_words;
};

// A name with words, as in "Upright (soft dark)".
struct Described {
    std::string name;
    std::string words;
};
Described readDescribed(const std::string& text, const TableLine& line);

// Compares the texts without their blanks.
bool isSameText(std::string_view left, std::string_view right);

// Changes the parameter. Returns false if the block has no such parameter. Throws std::out_of_range for a value that
// the parameter can't have.
template <class T> [[nodiscard]] bool apply(const Setting& setting, ModelSrv::ModelParameters<T>& parameters);

extern template bool apply(const Setting&, ModelSrv::ModelParameters<unsigned char>&);
extern template bool apply(const Setting&, ModelSrv::ModelParameters<unsigned short>&);
