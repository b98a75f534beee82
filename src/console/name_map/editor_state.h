#pragma once

inline constexpr int partSum = 16; // of a multi

enum EditorMode { VoiceMode = 0, MultiMode = 5 };
enum OnlineState { Offline = 0, DeviceAnswers = 1, Online = 2 };
