#pragma once

#include "com/api.h"

// The windows and drawing objects in use, and how many the system can hold. This window system has no such limits, so
// nothing is counted. Only tests set the numbers.
struct SystemObjects {
    int windows = 0;
    int drawingObjects = 0;
    int userObjects = 0;
    int drawingQuota = 5000;
    int userQuota = 5000;
};

KV_API SystemObjects& systemObjects();
