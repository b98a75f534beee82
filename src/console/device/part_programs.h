#pragma once

#include <array>

#include <QByteArray>

#include "com/api.h"
#include "com/fixed_types.h"
#include "console/name_map/value_address.h"

class NamedValues;
class VoiceChanges;

using ProgramOfPart = std::array<int, 3>; // bank select MSB and LSB, program number
inline constexpr ValueAddress programAddresses[] = {"kMultiPartVoice/kBankSelectMsb", "kMultiPartVoice/kBankSelectLsb",
                                                    "kMultiPartVoice/kProgramNumber"};

// The voices that the parts play, by their numbers.
class KV_API PartPrograms {
public:
    PartPrograms(NamedValues& memory, VoiceChanges& changes) : m_memory(memory), m_changes(changes) {}

    ProgramOfPart of(int part);
    ProgramOfPart in(const QByteArray& multi, int part); // `multi` is an image

    // The operations of ZebIMemAPI.
    HRESULT change(int part, const ProgramOfPart& program, bool wait, bool force);
    static HRESULT arpeggioTypeAddress(int subFunction, short* element, short* parameter);
    HRESULT setArpeggioType(int part, int subFunction, int number);

private:
    NamedValues& m_memory;
    VoiceChanges& m_changes;
};
