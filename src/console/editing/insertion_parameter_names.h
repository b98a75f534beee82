#pragma once

#include <QString>

// What controllers and LFOs call a parameter (1 to 16) of an insertion effect, which its type decides.
QString insertionParameterName(int type, int number);
