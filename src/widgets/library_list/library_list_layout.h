#pragma once

// Where things stand in a list, from its top left.
namespace LibraryListLayout {

inline constexpr int firstRow = 27; // below the headers
inline constexpr int rowHeight = 13;
inline constexpr int boxHeight = 11; // of what is drawn of a row, with a pixel above and below
inline constexpr int margin = 3;     // left and right of the rows

inline constexpr int nameWidth = 135;
inline constexpr int folderIcon = 5;
inline constexpr int checkBox = 25; // and the folders' names
inline constexpr int itemName = 38;
inline constexpr int nameEnd = checkBox + nameWidth;
inline constexpr int firstColumn = nameEnd + 7;
inline constexpr int columnGap = 7;

} // namespace LibraryListLayout
