#include "console/content/embedded_content.h"

void registerEmbeddedContent(const std::string&) {}
void resetUserArea(const std::string&) {}
