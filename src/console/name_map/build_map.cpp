#include "console/name_map/build_map.h"

void buildAssistantMap(ZebAssistant&, CMA::Assistant&) {}
