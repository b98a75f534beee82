/*
 * Reads words with their settings from tables and applies single settings to blocks of model
 * parameters. Words::load stores a list of settings for each word, and describe strings these
 * lists together in the order of the words. Since settings are applied in that order, a later one
 * overrides or builds on an earlier one. Parameters and values are only checked in apply, when a
 * block is at hand.
 */
#include "settings.h"

#include <algorithm>

namespace {

std::optional<int> readNumber(const std::string& text)
{
    // Five digits at most keep std::stoi from overflowing. A sign or a blank is no number either.
    if (text.empty() || text.size() > 5 || text.find_first_not_of("0123456789") != std::string::npos)
        return std::nullopt;
    return std::stoi(text);
}

Setting readSetting(const std::string& scope, const std::string& text, const TableLine& line)
{
    std::size_t at = std::string::npos;
    // The earliest sign counts, so the value may contain others. A missing one is npos, the
    // greatest number, and loses in std::min. The blanks belong to the sign, which lets names
    // contain hyphens.
    for (const char* sign : {" = ", " + ", " - "})
        at = std::min(at, text.find(sign));
    if (at == std::string::npos)
        throw TableError(line, inQuotes(text) + " is not like \"Parameter = value\", \"Parameter + 1\"");
    // The position is that of the blank before the sign. In "Reverb Send - 12 to 30" it is 11, the
    // sign is at 12, and the value is "12 to 30".
    Setting setting{scope, trimmed(text.substr(0, at)), Setting::Change::Value, trimmed(text.substr(at + 2)), 0};
    const char sign = text[at + 1];
    if (sign == '=')
        return setting;
    constexpr std::string_view to = " to ";
    // In "12 to 30" this is 2, which gives the step 12 and, after the four characters of " to ",
    // the end 30. Without an end, the whole value is the step.
    const std::size_t end = setting.value.find(to);
    const auto step = readNumber(setting.value.substr(0, end));
    if (end != std::string::npos)
        setting.end = readNumber(setting.value.substr(end + to.size()));
    if (!step || (end != std::string::npos && !setting.end))
        throw TableError(line, inQuotes(setting.value) + " is not a number of steps");
    setting.change = Setting::Change::Step;
    setting.step = sign == '+' ? *step : -*step;
    return setting;
}

// Finds the value that the text stands for, among the values that the parameter can have.
template <class T>
std::optional<T> findValue(const ModelSrv::ParameterSpecInterface<T>& specification, unsigned index,
                           const std::string& text)
{
    constexpr unsigned fullTexts = 255;
    const unsigned sum = specification.getValueSum(index);
    // Texts that the editor shows go before numbers. If a parameter shows "1" for the number 0,
    // then "1" means 0.
    if (specification.hasDisplayTable(index)) {
        for (unsigned i = 0; i < sum; ++i) {
            if (isSameText(specification.getDisplayString(index, fullTexts, ModelSrv::StringFormat_Void, i), text))
                return specification.valueFromIndex(index, i);
        }
    }
    const auto number = readNumber(text);
    if (!number || *number < specification.getMin(index) || *number > specification.getMax(index))
        return std::nullopt;
    return static_cast<T>(*number);
}

} // namespace

void Words::load(const std::filesystem::path& path)
{
    // Points into the map, whose entries stay in place when others are added. It starts empty for
    // each table, so settings can't continue a word of the table before.
    Settings* settings = nullptr;
    for (const TableLine& line : readTable(path)) {
        if (line.isIndented) {
            if (!settings)
                throw TableError(line, "a word must stand above its settings");
            addSettings(*settings, line);
        } else {
            // Words of earlier tables are still there, so a word may not be repeated in another
            // table either.
            const auto [word, isNew] = m_words.try_emplace(line.text);
            if (!isNew)
                throw TableError(line, inQuotes(line.text) + " is there twice");
            settings = &word->second;
        }
    }
}

void Words::addSettings(Settings& settings, const TableLine& line) const
{
    const std::size_t colon = line.text.find(':');
    if (colon == std::string::npos)
        throw TableError(line, "settings are \"scope: parameter = value, ...\"");
    const std::string scope = line.text.substr(0, colon);
    const std::string rest = line.text.substr(colon + 1);
    if (scope == "use") {
        // The settings are copied now. The used words must therefore stand further up or in a
        // table loaded before, and what is added to them later isn't taken over.
        const Settings used = describe(trimmed(rest), line);
        settings.insert(settings.end(), used.begin(), used.end());
        return;
    }
    for (const std::string& text : split(rest, ','))
        settings.push_back(readSetting(scope, text, line));
}

const Settings& Words::find(const std::string& word, const TableLine& line) const
{
    const auto found = m_words.find(word);
    if (found == m_words.end())
        throw TableError(line, "unknown word " + inQuotes(word));
    return found->second;
}

Settings Words::describe(const std::string& words, const TableLine& line) const
{
    Settings settings;
    unsigned times = 1;
    for (const std::string& word : words.empty() ? std::vector<std::string>{} : split(words, ' ')) {
        // Each "very" adds one more round: "very very soft" applies the settings of "soft" three
        // times. This strengthens steps, "- 10" becomes - 30 in all, while a fixed value stays the
        // same.
        if (word == "very") {
            ++times;
            continue;
        }
        for (; times > 0; --times) {
            const Settings& more = find(word, line);
            settings.insert(settings.end(), more.begin(), more.end());
        }
        times = 1;
    }
    return settings;
}

Described readDescribed(const std::string& text, const TableLine& line)
{
    const std::size_t bracket = text.find('(');
    if (bracket == std::string::npos)
        return {trimmed(text), {}};
    // Nothing may follow the closing bracket, not even a blank.
    if (!text.ends_with(')'))
        throw TableError(line, inQuotes(text) + " lacks its closing bracket");
    // In "Upright (soft dark)" the bracket is at 8 and the size is 19, which leaves 19 - 8 - 2 = 9
    // characters, "soft dark".
    return {trimmed(text.substr(0, bracket)), trimmed(text.substr(bracket + 1, text.size() - bracket - 2))};
}

bool isSameText(std::string_view left, std::string_view right)
{
    // Skips blanks and takes the next character off the text, or returns '\0' at its end. Thus "1
    // / 4" is the same as "1/4", and a shorter text differs where it ends. Case matters.
    const auto next = [](std::string_view& text) {
        text.remove_prefix(std::min(text.find_first_not_of(' '), text.size()));
        const char character = text.empty() ? '\0' : text[0];
        text.remove_prefix(text.empty() ? 0 : 1);
        return character;
    };
    while (true) {
        const char character = next(left);
        if (character != next(right))
            return false;
        if (character == '\0')
            return true;
    }
}

template <class T> bool apply(const Setting& setting, ModelSrv::ModelParameters<T>& parameters)
{
    const auto& specification = parameters.getSpecification();
    unsigned index = 0;
    const unsigned sum = specification.getParamSum();
    // Passes over parameters without values, even if the name fits. The first match counts.
    while (index < sum
           && !(specification.getValueSum(index) > 0 && setting.parameter == trimmed(specification.getName(index))))
        ++index;
    if (index == sum)
        return false;

    T value = parameters.getValue(index);
    if (setting.change == Setting::Change::Step) {
        const int end =
            setting.end.value_or(setting.step < 0 ? specification.getMin(index) : specification.getMax(index));
        // The step is calculated as int, so a small type can't wrap around. With "- 12 to 30", 50
        // becomes 38 and 35 becomes 30. A value of 20, already past the end, stays 20, because the
        // limits run from the current value to the end.
        value = std::clamp<int>(value + setting.step, std::min<int>(value, end), std::max<int>(value, end));
    } else {
        const auto found = findValue(specification, index, setting.value);
        if (!found)
            throw std::out_of_range(inQuotes(setting.parameter) + " has no value " + inQuotes(setting.value));
        value = *found;
    }
    parameters.setValue(value, index, false);
    // Reads the value back to notice one that the parameter didn't keep. Steps aren't checked like
    // this.
    if (setting.change == Setting::Change::Value && parameters.getValue(index) != value)
        throw std::out_of_range(inQuotes(setting.parameter) + " does not take " + inQuotes(setting.value) + " here");
    return true;
}

// The template is defined only in this file, so each type that others use needs a line here and
// its extern line in the header.
template bool apply(const Setting&, ModelSrv::ModelParameters<unsigned char>&);
template bool apply(const Setting&, ModelSrv::ModelParameters<unsigned short>&);
