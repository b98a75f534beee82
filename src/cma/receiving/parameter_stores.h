#pragma once

#include "cma/assistant/assistant.h"
#include "cma/tables/message_blocks.h"

// How the data of a parameter change become values of the model.
namespace CMA {

// Stores the data of one parameter. They have the parameter's size.
template <class T>
using ParameterStore = void (*)(Assistant&, ModelParams<T>& parameters, unsigned index,
                                std::span<const unsigned char> data);

// If several parameters share one byte, the function of the first one stores them all.
template <class T> ParameterStore<T> findParameterStore(const MessageBlock& block, unsigned index);

// Moves the waiting bank select to the part, if there is such a bank. Without allBanks, the last bank is not searched.
void takeBankSelect(BankSelectManagementTool& waiting, ModelParams<unsigned char>& partVoice, bool allBanks);

} // namespace CMA
