#pragma once

#include "cma/models/effect_nodes.h"

// Converts effect blocks of the previous series: type, sixteen parameters, and the settings of the slot. The types had
// other numbers there, and some had other parameters.
namespace ContSrv {

void convertReverb(CMA::ReverbNode& reverb, const unsigned char* block);
void convertChorus(CMA::ChorusNode& chorus, const unsigned char* block);
void convertInsertionEffect(CMA::BlockNode& effect, const unsigned char* block);
void convertMasterEffect(CMA::MasterEffectNode& effect, const unsigned char* block);
// Returns the number, from 1, of the parameter here that does the same. 0 if there is none.
unsigned int effectParameter(const unsigned char* block, unsigned int previous);
// The block has five bands of four bytes.
void convertMasterEq(CMA::MasterEqNode& eq, const unsigned char* block);

} // namespace ContSrv
