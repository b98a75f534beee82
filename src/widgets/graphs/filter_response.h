#pragma once

#include <complex>

#include "com/api.h"

// The filters of an element, in the order of the values of the parameter that chooses one.
enum FilterType : int {
    Lpf24D,
    Lpf24A,
    Lpf18,
    Lpf18S,
    Lpf12,
    Lpf6,
    Hpf24D,
    Hpf12A,
    Bpf12D,
    Bpfw,
    Bpf6,
    Bef12,
    Bef6,
    DualLPF,
    DualHPF,
    DualBPF,
    DualBEF,
    Lpf12_Bpf6,
    Thru,
};

struct FilterValues {
    int cutoff = 0;
    int resonance = 0;
    int distance = 128; // between the two cutoffs, where a filter has two; 128: none
};

// What a filter lets through.
class KV_API FilterResponse {
public:
    FilterResponse(int type, const FilterValues& values);

    double decibels(double frequency) const; // The frequency has the scale of the cutoff.

    static bool hasResonance(int type);
    static bool hasDistance(int type);

private:
    using Complex = std::complex<double>;

    struct Section {
        int shape = 0;
        double frequency = 0;
        double damping = 0;

        Complex response(Complex delay) const; // delay: the factor for a delay of one sample, at one frequency
    };

    Section m_first;
    Section m_second;
    bool m_parallel = false;
};
