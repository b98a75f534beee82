#pragma once

#include <vector>

#include "com/api.h"
#include "com/fixed_types.h"

// Levels count in 1/512 dB, frequencies in steps of 1/80 decade.

enum EqShape : Q_UINT8 {
    EqNone,
    EqPeak,
    EqHighPass,
    EqLowPass,
    EqHighShelf,
    EqLowShelf,
    EqNotch,
    EqBell, // a peak that keeps its shape: its levels are those of 1 dB, multiplied by the gain
    EqShapeCount,
};

struct SEqBand {
    Q_UINT8 group = 0; // neighbours with the same number work in parallel, and their signals add up
    EqShape shape = EqPeak;
    int gain = 0; // in 0.01 dB
    Q_UINT16 frequency = 0;
    Q_UINT8 qIndex = 40; // of the Q series that belongs to the shape, see response_curves.h
    Q_UINT8 variant = 1; // 1: second order, 0: first order
    bool addsDry = true; // False: a parallel band adds only its change of the signal.
    bool enabled = true;
    bool bypass = false;
};

struct SEqBands {
    // Whether a negative sum of parallel bands counts as a positive one. Otherwise it counts as silence.
    bool absoluteSums = false;
    std::vector<SEqBand> bands;
};

struct SEqPoints {
    std::vector<int> levels; // one for each point, at least two, from freqMin to freqMax
    Q_UINT16 freqMin = 0;
    Q_UINT16 freqMax = 254;
};

// Computes the levels. Returns false at a band with an unknown shape; the levels then hold only the groups before it.
KV_API bool calcEqResponse(SEqPoints& points, const SEqBands& bands);
