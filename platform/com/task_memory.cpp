/*
 * Pairs both calls with malloc and free; freeing null does nothing.
 */
#include "com/task_memory.h"

#include <cstdlib>

void* CoTaskMemAlloc(std::size_t size)
{
    return std::malloc(size);
}

void CoTaskMemFree(void* memory)
{
    std::free(memory);
}
