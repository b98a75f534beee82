#pragma once

#include "model_service/model_service_factory.h"

// Gives out the editor's memory interfaces. There is one factory in a process for as long as somebody holds it.
class ZebFactory : public ModelServiceFactory {
public:
    ~ZebFactory() override;

protected:
    ModelServiceMemory* createModelServiceIMemAPI() override;
};

// With one more reference, which the caller gives back.
KV_API IUnknown* MemAPI_Factory();
