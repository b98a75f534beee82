#pragma once

// The objects that keep this library from being unloaded. Qt holds on to them until the application ends.
namespace ObjectCount {

void raise();
void lowerWithApplication();

} // namespace ObjectCount
