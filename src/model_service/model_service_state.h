#pragma once

#include "memapi/observer.h"
#include "model_service/model_service_memory.h"
#include "model_service/registered_parameters.h"

struct ModelServiceMemory::State {
    explicit State(ModelServiceMemory& memory) : observerTask(&memory) {}

    RegisteredParameters parameters;
    QHash<unsigned int, QString> titles;       // by watcherKey, channel 0
    QHash<unsigned int, ValueName> valueNames; // by watcherKey, channel 0

    MemAPITask observerTask;
    TResponseHandler* responseHandler = nullptr;
    int pauses = 0;                          // Watchers are told only while it is 0.
    std::vector<TSingleBaseAddress> changes; // changes that watchers are still to be told
};
