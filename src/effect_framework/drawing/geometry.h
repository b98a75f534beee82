#pragma once

// Places on a front panel, in logical pixels. This header doesn't use Qt, since the program that draws the panels'
// pictures includes it, too.

struct JPoint {
    int x = 0;
    int y = 0;

    constexpr bool operator==(const JPoint&) const = default;
    constexpr JPoint operator+(const JPoint& other) const { return {x + other.x, y + other.y}; }
    constexpr JPoint operator-(const JPoint& other) const { return {x - other.x, y - other.y}; }
};

// The right and the bottom edge don't belong to the rectangle.
struct JRect {
    int left = 0;
    int top = 0;
    int right = 0;
    int bottom = 0;

    constexpr bool operator==(const JRect&) const = default;
    constexpr bool isNull() const { return *this == JRect(); }
    constexpr int width() const { return right - left; }
    constexpr int height() const { return bottom - top; }
    constexpr JPoint topLeft() const { return {left, top}; }
    constexpr JRect movedBy(const JPoint& way) const
    {
        return {left + way.x, top + way.y, right + way.x, bottom + way.y};
    }
    constexpr JRect resizedTo(int width, int height) const { return {left, top, left + width, top + height}; }
    constexpr JRect movedTo(const JPoint& place) const { return movedBy(place - topLeft()); }
    constexpr bool contains(const JPoint& point) const
    {
        return left <= point.x && point.x < right && top <= point.y && point.y < bottom;
    }
};

struct JColor {
    unsigned char red = 0;
    unsigned char green = 0;
    unsigned char blue = 0;

    constexpr bool operator==(const JColor&) const = default;
};
