#include "cma/job_tools/job_tools.h"

namespace CMA {

void JobTools::clearMultiEditMark() {}

void JobTools::setMultiEditMark() {}

void JobTools::clearPartEditMark(unsigned) {}

void JobTools::setPartEditMark(unsigned) {}

void JobTools::turnoffAllInsertionSwitch() {}

void JobTools::turnoffAllArpeggioSwitch() {}

void JobTools::turnoffMultiMutoSoloSwitch() {}

void JobTools::turnoffVoiceMutoSoloSwitch(unsigned) {}

void JobTools::turnoffAssignableFuncSwitch(unsigned) {}

void JobTools::turnoffAssignableFuncSwitch() {}

void JobTools::changeoverControllerReset(unsigned, bool) {}

void JobTools::changeoverControllerReset(bool) {}

void JobTools::setClientPort(EvtSrv::EventPort*, unsigned) {}

void JobTools::notifyStopAll(bool, EvtSrv::MemoryHolder*) {}

void JobTools::notifyStopArpeggio(bool, EvtSrv::MemoryHolder*) {}

void JobTools::sendStoreCommand(unsigned char, unsigned char, unsigned char) {}

void JobTools::sendSystemStoreCommand() {}

void JobTools::sendMixStoreCommand() {}

void JobTools::sendVoiceInitCommand() {}

void JobTools::sendTgParameter(unsigned char, unsigned char, unsigned) {}

} // namespace CMA
