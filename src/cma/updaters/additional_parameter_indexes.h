#pragma once

// The editor's own parameters that updaters read and set, as indexes into their sets.
namespace CMA {

namespace AdditionalVoiceParam8 {
enum Index : unsigned { kCurrentSelectElement = 3 };
}

namespace AdditionalVoicePartParam8 {
enum Index : unsigned { kModeEditCompare, kStoreCompareFlag, kSoloSwitch };
}

namespace AdditionalMultiParam8 {
enum Index : unsigned { kCurrentSelectPart = 3, kModeEditCompare = 5, kStoreCompareFlag, kSoloSwitch };
}

namespace AdditionalUtilityParam8 {
enum Index : unsigned { kQuickSetup, kModeEdit = 2 };
}

namespace AdditionalEfBypassParam8 {
enum Index : unsigned { kReverb, kChorus, kInsertion, kMaster };
}

namespace AdditionalFavoriteParam8 {
enum Index : unsigned { kBankSelectMsb, kBankSelectLsb, kProgramNumber, kFavoriteFlag };
}

// "Mode Edit/Compare": the sound is as stored, it is edited, or the stored one is heard in its place.
enum EditMode : unsigned char { EditMode_Stored, EditMode_Edited, EditMode_Compared };

} // namespace CMA
