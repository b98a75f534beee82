#pragma once

#include "cma/models/effect_nodes.h"

// Effect blocks of the previous series: type, sixteen parameters, and the settings of the slot. The types have other
// numbers there, and some have other parameters.
namespace ContSrv {

void convertReverb(CMA::ReverbNode& reverb, const unsigned char* block);
void convertChorus(CMA::ChorusNode& chorus, const unsigned char* block);
void convertInsertionEffect(CMA::BlockNode& effect, const unsigned char* block);
void convertMasterEffect(CMA::MasterEffectNode& effect, const unsigned char* block);
// The number, from 1, that a parameter of the block has here. 0 when this device has none like it.
unsigned int effectParameter(const unsigned char* block, unsigned int previous);
// Five bands of four bytes.
void convertMasterEq(CMA::MasterEqNode& eq, const unsigned char* block);

} // namespace ContSrv
