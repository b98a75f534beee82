#pragma once

#include <QString>

#include "com/api.h"

// The full path of the library or program file that an address lies in; of the program's own file
// when the address is null.
KV_API QString modulePath(const void* addressInside);
