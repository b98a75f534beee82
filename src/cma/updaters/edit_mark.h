#pragma once

#include "cma/updaters/updater_context.h"

namespace CMA {

// What counts as edited after a change.
enum class EditMark {
    None,
    Multi,       // the multi; in voice mode, nothing
    PlayedSound, // the multi or the single voice
    Voice,       // the voice that the changed parameter belongs to
    Settings     // the device's settings
};

// Sets the mark without a notification.
KV_API void markEdited(EditMark mark, const UpdaterContext& context, ModelSrv::ModelPart* changed);

} // namespace CMA
