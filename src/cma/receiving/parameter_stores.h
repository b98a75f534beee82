#pragma once

#include "cma/assistant/assistant.h"
#include "cma/tables/message_blocks.h"

// How the data of a parameter change become values of the model.
namespace CMA {

// The data are as many as the parameter has.
template <class T>
using ParameterStore = void (*)(Assistant&, ModelParams<T>& parameters, unsigned index,
                                std::span<const unsigned char> data);

// Of several parameters in one byte, the first one's store takes them all.
template <class T> ParameterStore<T> findParameterStore(const MessageBlock& block, unsigned index);

// The bank select that waits for its program number becomes that of the part, if there is such a bank. Without
// allBanks, the last one does not count.
void takeBankSelect(BankSelectManagementTool& waiting, ModelParams<unsigned char>& partVoice, bool allBanks);

} // namespace CMA
