#pragma once

// What was edited, stored or opened while the editor was offline: the device doesn't have it, and would replace it with
// its own.
enum OfflineWork { GlobalSettings = 1, CurrentMulti = 2, CurrentVoice = 4, UserVoices = 8, AllWork = 15 };
