#include "cma/assistant/contents_work.h"

namespace CMA {

void ContentsWork::attach(SystemReflect&, UserWaveformReload&, OutputControl&, CoreModelServer&) {}

} // namespace CMA
