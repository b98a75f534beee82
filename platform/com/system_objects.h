#pragma once

#include "com/api.h"

// Windows and drawing objects in use, and how many the system can hold. Here the window system sets
// no such limits, so nothing is counted; tests set the numbers to see a limit reached.
struct SystemObjects {
    int windows = 0;
    int drawingObjects = 0;
    int userObjects = 0;
    int drawingQuota = 5000;
    int userQuota = 5000;
};

KV_API SystemObjects& systemObjects();
