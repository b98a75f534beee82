#pragma once

#include <string>

namespace ContSrv {

// Makes a text of a name field: removes the blanks at its end, and replaces the signs that separate the names in a path
// by "_". After its length, the field must have room for a zero byte.
void trimName(char* name, unsigned int length);

// Returns the same text as a string.
std::string nameOf(const unsigned char* field, unsigned int length);

} // namespace ContSrv
