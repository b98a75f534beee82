#pragma once

#include <QString>

// Returns the name that controllers and LFOs show for a parameter (1 to 16) of this type of insertion effect.
QString insertionParameterName(int type, int number);
