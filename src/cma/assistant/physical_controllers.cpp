#include "cma/assistant/physical_controllers.h"

namespace CMA {

PhysicalControllers::PhysicalControllers(CoreModel&, OutputControl&) {}

PhysicalControllers::~PhysicalControllers() = default;

} // namespace CMA
