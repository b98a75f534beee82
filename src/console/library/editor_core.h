#pragma once

#include "console/assistants/voice_banks.h"
#include "console/device/bulk_transfer.h"
#include "console/device/chosen_mode.h"
#include "console/device/device_presence.h"
#include "console/device/known_device.h"
#include "console/device/part_programs.h"
#include "console/device/synchronous_bulk_sender.h"
#include "console/device/voice_changes.h"
#include "console/editing/editor_modes.h"
#include "console/editing/sound_comparison.h"
#include "console/editing/undo_steps.h"
#include "console/editing/widget_edits.h"
#include "console/library/edited_sounds.h"
#include "console/library/leaf_updates.h"
#include "console/library/played_voices.h"
#include "console/library/sound_choice.h"
#include "console/library/sound_of_device.h"
#include "console/library/sound_store.h"
#include "console/name_map/named_values.h"

// The classes that own the editor's sounds, or what the editor knows of the device. Down to "sender", each gets only
// those classes above it that it needs. "device" also asks "choice". From "choice" on, the classes move whole sounds
// and need most of the others, so they get all.
struct KV_API EditorCore {
    explicit EditorCore(NamedValues& values) : memory(values) {}

    NamedValues& memory;

    VoiceBanks banks{memory};

    UndoSteps undoSteps{memory};
    WidgetEdits widgetEdits{memory, undoSteps};
    EditorModes modes{memory};
    SoundComparison comparison{memory, modes};

    VoiceChanges voiceChanges;
    PartPrograms programs{memory, voiceChanges};
    ChosenMode chosenMode{memory};
    KnownDevice device{memory, banks, modes, comparison, [this] { return choice.unheardSound(); }};
    BulkTransfer transfer{memory, banks, device};
    DevicePresence presence{memory, chosenMode, device, transfer};
    CSynchronousBulkSender sender{memory, device, transfer};

    SoundChoice choice{*this};
    EditedSounds edited{*this};
    PlayedVoices played{*this};
    SoundOfDevice soundOfDevice{*this};
    SoundStore store{*this};
    LeafUpdates leafUpdates{*this};
};
