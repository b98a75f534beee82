/*
 * Turns name fields of fixed length into trimmed text.
 */
#include "contsrv/conversion/names.h"

namespace ContSrv {

void trimName(char* name, unsigned int length)
{
    name[length] = 0;
    while (length > 0 && (name[length - 1] == ' ' || name[length - 1] == 0))
        name[--length] = 0;
    for (; *name; ++name) {
        if (*name == '/' || *name == ':')
            *name = '_';
    }
}

std::string nameOf(const unsigned char* field, unsigned int length)
{
    std::string name(field, field + length);
    trimName(name.data(), length);
    // The copy made from c_str ends at the first zero byte, so the string loses what was trimmed.
    return name.c_str();
}

} // namespace ContSrv
