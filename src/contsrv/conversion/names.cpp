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

} // namespace ContSrv
