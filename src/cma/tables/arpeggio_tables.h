#pragma once

#include "cma/tables/parameter_rows.h"

// The arpeggio's parameters, common ones and those of a part.
namespace CMA {

extern KV_API const Specs<unsigned char, 7> arpeggioCommonParam8Spec;
extern KV_API const Addresses<7> sysExMultiArpCommonParam8Table;
extern KV_API const Addresses<7> sysExNormalVoiceArpCommonParam8Table;
extern KV_API const Addresses<7> sysExDrumVoiceArpCommonParam8Table;
extern KV_API const Sizes<7> sysExSpecArpCommonParam8Table;

extern KV_API const Specs<unsigned short, 1> arpeggioCommonParam16Spec;
extern KV_API const Addresses<1> sysExMultiArpCommonParam16Table;
extern KV_API const Addresses<1> sysExNormalVoiceArpCommonParam16Table;
extern KV_API const Addresses<1> sysExDrumVoiceArpCommonParam16Table;
extern KV_API const Sizes<1> sysExSpecArpCommonParam16Table;

extern KV_API const Specs<unsigned char, 36> arpeggioPartParam8Spec;
extern KV_API const Addresses<36> sysExMultiArpPartParam8Table;
extern KV_API const Addresses<36> sysExNormalVoiceArpPartParam8Table;
extern KV_API const Addresses<36> sysExDrumVoiceArpPartParam8Table;
extern KV_API const Sizes<36> sysExSpecArpPartParam8Table;

extern KV_API const Specs<unsigned short, 5> normalArpeggioPartParam16Spec;
extern KV_API const Addresses<5> sysExMultiArpPartParam16Table;
extern KV_API const Addresses<5> sysExNormalVoiceArpPartParam16Table;
extern KV_API const Addresses<5> sysExDrumVoiceArpPartParam16Table;
extern KV_API const Sizes<5> sysExSpecArpPartParam16Table;

extern KV_API const Specs<unsigned short, 5> drumArpeggioPartParam16Spec;

extern KV_API const Specs<unsigned char, 2> arpeggioCommonFlagParam8Spec;

extern KV_API const Specs<unsigned char, 2> arpeggioPartFlagParam8Spec;

} // namespace CMA
