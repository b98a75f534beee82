#pragma once

// Marks what a library offers to others; everything else stays inside it.
#define KV_API __attribute__((visibility("default")))
