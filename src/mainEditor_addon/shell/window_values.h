#pragma once

#include "console/frame/editor_state.h"
#include "include/memory_interface.h"

inline constexpr int partCount = 16;

// A value of the device or the editor; each part has its own of some.
inline int valueAt(IMemAPI& memory, ValueAddress address, int channel = 0)
{
    return memory.MAPI_getIndParam(address.element, address.parameter, static_cast<short>(channel), false, nullptr);
}

inline void setValueAt(IMemAPI& memory, ValueAddress address, int value, int channel = 0)
{
    memory.MAPI_setIndParam(address.element, address.parameter, static_cast<short>(channel), value,
                            memory.MAPI_dirtyAllFlags(nullptr), IMemAPI::DefaultPostAction);
}

// Where other windows and the device find what is selected here.

namespace kSystemParam8 {
inline constexpr ValueAddress kBasicReceiveChannel{1, 5};
}

namespace kMultiPartParam8 {
inline constexpr ValueAddress kReceiveChannel{47, 2};
}

namespace kVoiceElementParam8 {
inline constexpr ValueAddress kElementAssign{62, 1}; // before the first of the elements, which follow each other
}

namespace kEditorState {
inline constexpr ValueAddress kSelectTab{216, 5};
inline constexpr ValueAddress kSelectPartBar{216, 6};
inline constexpr ValueAddress kSelectAudioInputPartBar{216, 7};
inline constexpr ValueAddress kSelectPart{216, 8};
inline constexpr ValueAddress kSelectAudioInputPart{216, 9};
} // namespace kEditorState
