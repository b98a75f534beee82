#pragma once

#include <atomic>
#include <memory>
#include <mutex>

#include "com/api.h"
#include "com/fixed_types.h"

// Hands bytes from one thread to another. One writing and one reading thread need no lock. Several writers, or several
// readers, take turns with lock() and unlock().
class KV_API CircularBuffer {
public:
    explicit CircularBuffer(LONG capacity);

    // Write as many bytes as there is room for, or read as many as there are. Return their number.
    LONG write(const unsigned char* data, LONG length);
    LONG read(unsigned char* data, LONG length); // Null skips the bytes.

    // The next bytes in one piece, without taking them; null when they are not held in one piece.
    unsigned char* contiguous(LONG length);

    LONG avail() const { return held; }
    LONG space() const { return capacity - held; }
    LONG size() const { return capacity; }
    LONG head() const { return writeIndex; }
    LONG tail() const { return readIndex; }

    void lock() const { mutex.lock(); }
    void unlock() const { mutex.unlock(); }

private:
    std::atomic<LONG> writeIndex = 0;
    std::atomic<LONG> readIndex = 0;
    std::atomic<LONG> held = 0; // grows after bytes were written, shrinks after they were read
    const std::unique_ptr<unsigned char[]> storage;
    const LONG capacity;
    mutable std::recursive_mutex mutex;
};
