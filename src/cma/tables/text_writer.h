#pragma once

#include "cma/tables/display_texts.h"
#include "include/note_names.h"

// Writes lists of texts while compiling, so that they are constant data.
namespace CMA::texts {

// A short text that is written while compiling.
struct Text {
    char characters[12] = {};

    constexpr Text() = default;
    constexpr Text(const char* text) { append(text); }
    static constexpr Text of(int character)
    {
        Text text;
        text.characters[0] = character;
        return text;
    }

    constexpr void append(const char* text)
    {
        std::size_t end = 0;
        while (characters[end])
            ++end;
        while (*text)
            characters[end++] = *text++;
    }
};

constexpr Text operator+(Text text, const Text& more)
{
    text.append(more.characters);
    return text;
}

constexpr Text number(int value, int digits = 1)
{
    if (value < 0)
        return "-" + number(-value, digits);
    const Text last = Text::of('0' + value % 10);
    return value < 10 && digits <= 1 ? last : number(value / 10, digits - 1) + last;
}

constexpr Text signedNumber(int value)
{
    return value < 0 ? number(value) : "+" + number(value);
}

// The value counts steps of the last decimal: 125 with one decimal is 12.5.
constexpr Text decimal(int value, int decimals)
{
    if (value < 0)
        return "-" + decimal(-value, decimals);
    const int whole = decimals == 1 ? 10 : 100;
    return number(value / whole) + "." + number(value % whole, decimals);
}

constexpr Text signedDecimal(int value, int decimals)
{
    return value < 0 ? decimal(value, decimals) : "+" + decimal(value, decimals);
}

constexpr Text signedUnlessZero(int value, int decimals)
{
    return value == 0 ? decimal(value, decimals) : signedDecimal(value, decimals);
}

// Returns one of the values that lead from first to last in even steps. Halves are rounded away from zero, so that the
// values on both sides of a middle look alike.
constexpr int between(int first, int last, int step, int steps)
{
    const int exact = first * steps + (last - first) * step; // the exact value, multiplied by steps
    return (2 * exact + (exact < 0 ? -steps : steps)) / (2 * steps);
}

constexpr int distance(int value)
{
    return value < 64 ? 64 - value : value - 64;
}

constexpr Text balance(int value, const Text& left, const Text& right)
{
    if (value == 64)
        return left + "=" + right;
    const Text more = number(distance(value));
    return value < 64 ? left + more + ">" + right : left + "<" + right + more;
}

// Returns the i-th of the words, which are separated by blanks.
constexpr Text word(const char* words, int i)
{
    for (; i > 0; --i) {
        while (*words++ != ' ') {
        }
    }
    Text text;
    for (char* end = text.characters; *words && *words != ' ';)
        *end++ = *words++;
    return text;
}

// Returns the name of a note. Notes without a sharp have a blank in its place.
constexpr Text noteName(int note)
{
    const Text name = noteNames[note % 12];
    return name.characters[1] ? name : name + " ";
}

template <std::size_t count, auto write>
inline constexpr std::array<Text, count> written = [] {
    std::array<Text, count> texts;
    for (std::size_t value = 0; value < count; ++value)
        texts[value] = write(value);
    return texts;
}();

// Makes a list. The given function writes one text for each value.
template <std::size_t count, auto write> constexpr Texts<count> list()
{
    Texts<count> texts{};
    for (std::size_t value = 0; value < count; ++value)
        texts[value] = written<count, write>[value].characters;
    return texts;
}

// Appends more texts to a list.
template <std::size_t count, class... More> constexpr auto with(const Texts<count>& list, More... more)
{
    Texts<count + sizeof...(more)> longer{};
    std::size_t end = 0;
    for (const char* text : list)
        longer[end++] = text;
    ((longer[end++] = more), ...);
    return longer;
}

} // namespace CMA::texts
