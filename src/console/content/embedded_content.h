#pragma once

#include <string>

// The device's preset contents and an empty user area, compiled in. Each memory interface has its own copy below its
// root path.
void registerEmbeddedContent(const std::string& rootPath);
void resetUserArea(const std::string& rootPath); // as it was at the start
