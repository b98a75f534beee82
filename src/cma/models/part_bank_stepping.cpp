/*
 * Steps a part through the voice banks and their programs. The stored bank select is looked up as
 * an index into the bank table, the steps are done on that index and the program number, and
 * selectBank or selectProgram writes the result back. When the stored bank is not found, stepping
 * changes nothing and returns false. voiceBankSelTable and voiceProgramNumberSum are read with the
 * same index, so their orders must match.
 */
#include <algorithm>

#include "cma/models/multi_parameter_model.h"
#include "cma/tables/parameter_indexes.h"

namespace CMA {

using namespace PartVoice;
using PartNode = MultiParameterModel::PartNode;

namespace {

// This is an index, not a count, and has to leave out the same bank as the search does without
// allBanks.
constexpr unsigned lastBank(bool allBanks)
{
    return allBanks ? voiceBankSum - 1 : voiceBankSum - 2;
}

} // namespace

std::optional<unsigned> PartNode::currentBankSelectIndx(bool allBanks) const
{
    return findVoiceBank(voice.getValue(kBankSelectMsb), voice.getValue(kBankSelectLsb), allBanks);
}

bool PartNode::incrementBankSelect(bool allBanks, bool clampProgram)
{
    const auto bank = currentBankSelectIndx(allBanks);
    return bank && *bank < lastBank(allBanks) && selectBank(*bank + 1, clampProgram);
}

bool PartNode::decrementBankSelect(bool allBanks, bool clampProgram)
{
    const auto bank = currentBankSelectIndx(allBanks);
    return bank && *bank > 0 && selectBank(*bank - 1, clampProgram);
}

// Expects an index that the caller has checked. Without clampProgram, the program number may lie
// beyond the new bank's end; with it, program 100 becomes 63 in a bank of 64.
bool PartNode::selectBank(unsigned bank, bool clampProgram)
{
    voice.setValue(voiceBankSelTable[bank].msb, kBankSelectMsb, true);
    voice.setValue(voiceBankSelTable[bank].lsb, kBankSelectLsb, true);
    if (clampProgram)
        voice.setValue(std::min<unsigned>(voice.getValue(kProgramNumber), voiceProgramNumberSum[bank] - 1),
                       kProgramNumber, true);
    return true;
}

bool PartNode::incrementProgramNumber(unsigned step, bool allBanks, bool crossBanks)
{
    const auto current = currentBankSelectIndx(allBanks);
    if (!current)
        return false;
    unsigned bank = *current;
    unsigned program = voice.getValue(kProgramNumber) + step;
    // Each bank passed takes its size off the program: from program 120 of a bank of 128, 10 steps
    // give 130, which is program 2 of the next bank. In the last bank, or without crossBanks, the
    // excess is cut to the last program below.
    while (crossBanks && program >= voiceProgramNumberSum[bank] && bank < lastBank(allBanks))
        program -= voiceProgramNumberSum[bank++];
    return selectProgram(bank, std::min<unsigned>(program, voiceProgramNumberSum[bank] - 1));
}

bool PartNode::decrementProgramNumber(unsigned step, bool allBanks, bool crossBanks)
{
    const auto current = currentBankSelectIndx(allBanks);
    if (!current)
        return false;
    unsigned bank = *current;
    unsigned program = voice.getValue(kProgramNumber);
    // Going back adds the size of the bank entered: 10 steps back from program 3 into a bank of
    // 128 give 131 - 10 = 121.
    while (crossBanks && program < step && bank > 0)
        program += voiceProgramNumberSum[--bank];
    // Subtracting at most the program itself stops at 0, where the unsigned number would otherwise
    // wrap round.
    return selectProgram(bank, program - std::min(step, program));
}

bool PartNode::selectProgram(unsigned bank, unsigned program)
{
    const BankSelect& select = voiceBankSelTable[bank];
    // At either end, the clamped target can equal the current choice. Then nothing is written and
    // the caller learns that nothing changed.
    if (voice.getValue(kBankSelectMsb) == select.msb && voice.getValue(kBankSelectLsb) == select.lsb
        && voice.getValue(kProgramNumber) == program)
        return false;
    voice.setValue(select.msb, kBankSelectMsb, true);
    voice.setValue(select.lsb, kBankSelectLsb, true);
    voice.setValue(program, kProgramNumber, true);
    return true;
}

void PartNode::correctBankSelAndProgramNum(unsigned char& msb, unsigned char& lsb, unsigned char& program,
                                           bool allBanks) const
{
    auto bank = findVoiceBank(msb, lsb, allBanks);
    if (!bank) {
        msb = voice.getValue(kBankSelectMsb);
        lsb = voice.getValue(kBankSelectLsb);
        // The part's own bank may not be found either, for example when it is the one left out
        // without allBanks. Its bank select is still returned, with program 0.
        bank = findVoiceBank(msb, lsb, allBanks);
    }
    program = bank ? std::min<unsigned>(program, voiceProgramNumberSum[*bank] - 1) : 0;
}

} // namespace CMA
