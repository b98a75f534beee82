#pragma once

#include <string>

namespace ContSrv {

// Makes a text of a name field: without the blanks that fill it, and with "_" for the signs that separate the
// names in a path. The field has room for the zero byte behind its length.
void trimName(char* name, unsigned int length);

// The same, as a text of its own.
std::string nameOf(const unsigned char* field, unsigned int length);

} // namespace ContSrv
