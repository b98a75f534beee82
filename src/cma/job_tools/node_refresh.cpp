#include "cma/job_tools/job_tools.h"

namespace CMA {

void JobTools::enablePartUpdaters(bool) {}

void JobTools::enableElementUpdaters(bool) {}

void JobTools::initializeReverb() {}

void JobTools::initializeChorus() {}

void JobTools::initializeVoiceCommon(unsigned, unsigned char) {}

void JobTools::initializeVoiceInsertion(unsigned) {}

void JobTools::initializeVoiceElement(unsigned, unsigned, bool) {}

void JobTools::resendReverb() {}

void JobTools::resendChorus() {}

void JobTools::resendVoiceCommon(unsigned) {}

void JobTools::resendVoiceInsertion(unsigned) {}

void JobTools::resendVoiceElement(unsigned, unsigned) {}

} // namespace CMA
