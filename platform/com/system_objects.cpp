/*
 * Hands out the one set of numbers that all callers share.
 */
#include "com/system_objects.h"

SystemObjects& systemObjects()
{
    static SystemObjects objects;
    return objects;
}
