#pragma once

// The places in a list, in pixels from its top left.
namespace LibraryListLayout {

inline constexpr int firstRow = 27; // below the headers
inline constexpr int rowHeight = 13;
inline constexpr int boxHeight = 11; // the drawn part of a row, with a free pixel above and below
inline constexpr int margin = 3;     // left and right of the rows

inline constexpr int nameWidth = 135;
inline constexpr int folderIcon = 5;
inline constexpr int checkBox = 25; // The folders' names begin here, too.
inline constexpr int itemName = 38;
inline constexpr int nameEnd = checkBox + nameWidth;
inline constexpr int firstColumn = nameEnd + 7;
inline constexpr int columnGap = 7;

} // namespace LibraryListLayout
