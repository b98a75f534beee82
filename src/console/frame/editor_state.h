#pragma once

// What some values of the editor and its preferences mean.

enum EditorMode { VoiceMode = 0, MultiMode = 5 };
enum OnlineState { Offline = 0, DeviceAnswers = 1, Online = 2 };

// Numbers of preferences.
namespace Preference {
inline constexpr int deviceNumber = 0;
// What a synchronisation brings into step. Each is followed by its direction, not 0 for device to editor.
inline constexpr int syncSound = 512; // the multi or the single voice
inline constexpr int syncVoices = 514;
inline constexpr int syncGlobal = 538;
inline constexpr int syncWhenFound = 516; // without being asked
inline constexpr int outputPortKind = 521;
inline constexpr int asyncPortKind = 2; // of the kinds
inline constexpr int knobMode = 517;
inline constexpr int sliderMode = 518;
inline constexpr int informationPane = 519;
inline constexpr int knobGuide = 520;
inline constexpr int usesFixedVelocity = 530; // for the keys on the screen
inline constexpr int fixedVelocity = 531;
inline constexpr int wheelMode = 540;
inline constexpr int startupMode = 567;
} // namespace Preference
