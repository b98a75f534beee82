#pragma once

#include <vector>

#include "com/api.h"

// A low-pass filter made of sections of second order. An odd order adds one of first order. It is silent until it is
// designed.
class KV_API AnxFilterSection {
public:
    AnxFilterSection() { setOrder(2); }

    void setOrder(int order);
    void clearState(); // Keeps the design.
    void designLowPass(double frequency, double q, double sampleRate);
    void designOnePole(double frequency, double sampleRate);
    double process(double sample);

private:
    struct Section {
        double b0 = 0, b1 = 0, b2 = 0, a1 = 0, a2 = 0;
        double x1 = 0, x2 = 0, y1 = 0, y2 = 0;

        double process(double x);
    };

    std::vector<Section> m_sections;
    int m_order = 0;
};
