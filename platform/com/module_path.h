#pragma once

#include <QString>

#include "com/api.h"

// The full path of the library or program that contains this address. Null: the program's own file.
KV_API QString modulePath(const void* addressInside);
