#pragma once

// Menus and their entries that one library offers and others find by their texts.
namespace MenuTitle {

inline constexpr char file[] = "&File";
inline constexpr char edit[] = "&Edit";
inline constexpr char bulk[] = "&Bulk";

} // namespace MenuTitle

namespace MenuEntry {

inline constexpr char hardwareUtility[] = "&Hardware Utility...";

inline constexpr char undo[] = "&Undo";
inline constexpr char redo[] = "&Redo";
inline constexpr char copy[] = "&Copy";
inline constexpr char paste[] = "&Paste";
inline constexpr char initializeMixing[] = "&Initialize Current Mixing...";
inline constexpr char initializePartVoice[] = "I&nitialize Current Part Voice...";
inline constexpr char initializeVoice[] = "I&nitialize Current Voice..."; // the same entry in voice mode
inline constexpr char storeGlobal[] = "Store Global";
inline constexpr char storeMixing[] = "Store Mixing";
inline constexpr char storeVoice[] = "&Store Voice...";
inline constexpr char mixingCompare[] = "&Mixing Compare";
inline constexpr char voiceCompare[] = "&Voice Compare";

} // namespace MenuEntry
