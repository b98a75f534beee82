#pragma once

#include <array>
#include <bitset>
#include <vector>

#include <QByteArray>
#include <QHash>
#include <QPointer>

#include "console/editing/part_voice_parameters.h"
#include "console/name_map/editor_state.h"
#include "memapi/model_service_interface.h"

// What follows when voices and the types of effects change.
struct LeafState {
    struct TypeChangeListener {
        QPointer<QObject> receiver;
        QByteArray slot;
    };
    QHash<TMemProxy*, std::vector<TypeChangeListener>> typeChangeListeners; // by the proxy of the type widget

    // Which settings of each part came with a voice that was chosen, and have not been written since.
    std::array<std::bitset<std::size(partVoiceParameters)>, partSum> settingsOfVoice;
    // A new voice can bring an arpeggio for its part. These are the arpeggios from before it was asked for; empty if it
    // brings none.
    std::array<QByteArray, partSum> arpeggiosBeforeVoice;
};
