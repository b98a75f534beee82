#pragma once

// Marks what a library offers to others. They can't use anything else of it.
#define KV_API __attribute__((visibility("default")))
