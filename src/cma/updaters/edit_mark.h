#pragma once

#include "cma/updaters/updater_context.h"

namespace CMA {

// What counts as edited after a change.
enum class EditMark {
    None,
    Multi,       // the multi; nothing while a single voice is played
    PlayedSound, // the multi or the single voice
    Voice,       // the voice that the changed parameter belongs to
    Settings     // the device's settings
};

// Quietly, so that the mark has no consequences of its own.
KV_API void markEdited(EditMark mark, const UpdaterContext& context, ModelSrv::ModelPart* changed);

} // namespace CMA
