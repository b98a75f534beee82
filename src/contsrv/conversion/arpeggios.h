#pragma once

#include "cma/models/arpeggio_parameter_model.h"

// Voices, performances and mixings of the previous series have one arpeggio each. It stands at the same place in all
// these records.
namespace ContSrv {

enum class ArpeggioOwner { Voice, Performance, Mixing };

void convertArpeggioCommon(CMA::ArpeggioParameterModel::CommonNode& common, const unsigned char* record,
                           ArpeggioOwner owner);
void convertArpeggioPart(CMA::ArpeggioParameterModel::PartNode& part, const unsigned char* record, ArpeggioOwner owner);

} // namespace ContSrv
