#pragma once

#include "cma/updaters/block_updater.h"

namespace CMA {

// The updaters of the arpeggio model, one for each kind of block.
struct KV_API ArpeggioParameterUpdater {
    explicit ArpeggioParameterUpdater(const UpdaterContext& context)
        : commonParam8(context, messageBlocks::arpeggioCommonParam8, EditMark::PlayedSound),
          commonParam16(context, messageBlocks::arpeggioCommonParam16, EditMark::PlayedSound),
          partParam8(context, messageBlocks::arpeggioPartParam8, EditMark::PlayedSound),
          partParam16(context, messageBlocks::arpeggioPartParam16, EditMark::PlayedSound)
    {
    }

    MidiParam8Updater commonParam8;
    MidiParam16Updater commonParam16;
    MidiParam8Updater partParam8;
    MidiParam16Updater partParam16;
};

} // namespace CMA
