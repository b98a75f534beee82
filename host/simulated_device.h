#pragma once

// Puts a CORDA-UNIT KV made of software in the place of this computer's MIDI ports. False when its library is missing.
bool plugInSimulatedDevice();
