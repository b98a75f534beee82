#pragma once

#include "model_service/model_service_factory.h"

// Gives out the editor's memory interfaces. A process has one factory, which lives as long as it has references.
class ZebFactory : public ModelServiceFactory {
public:
    ~ZebFactory() override;

protected:
    ModelServiceMemory* createModelServiceIMemAPI() override;
};

// Returns the factory with one more reference, which the caller releases.
KV_API IUnknown* MemAPI_Factory();
