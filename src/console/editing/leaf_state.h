#pragma once

#include <array>
#include <bitset>
#include <cstddef>
#include <functional>
#include <utility>
#include <vector>

#include <QByteArray>
#include <QHash>
#include <QPointer>

#include "console/editing/part_voice_parameters.h"
#include "console/frame/editor_state.h"
#include "memapi/model_service_interface.h"

inline size_t qHash(const TMemLeaf& leaf, size_t seed = 0) noexcept
{
    return qHashMulti(seed, leaf.node, leaf.index);
}

// What the framework knows of values beside their addresses, and what follows a change by itself.
struct LeafState {
    // Parameters that choose an effect's type: address to block, and the place of the type in that block.
    QHash<unsigned int, ModelSrv::ModelPart*> typeBlockByAddress; // by watcherKey
    QHash<ModelSrv::ModelPart*, int> typeLeafByBlock;

    // In voice mode, values of the multi stand for values of the voice or the system.
    QHash<TMemLeaf, TMemLeaf> voiceModeByMultiLeaf;
    QHash<TMemLeaf, TMemLeaf> multiModeByVoiceLeaf;

    struct TypeChangeListener {
        QPointer<QObject> receiver;
        QByteArray slot;
    };
    QHash<TMemProxy*, std::vector<TypeChangeListener>> typeChangeListeners; // by the proxy of the type widget

    // Which settings of each part came with a voice that was chosen, and have not been written since.
    std::array<std::bitset<std::size(partVoiceParameters)>, partSum> settingsOfVoice;
    // The arpeggios as they were when the voice was asked for that brings the part's one; empty when it brings none.
    std::array<QByteArray, partSum> arpeggiosBeforeVoice;

    bool announcesTypeChanges = true; // off while a voice is written as a whole
    bool followsArpeggioTypes = true; // off while settings are written as a whole
    bool voicesBringArpeggios = true; // off while an arpeggio type chooses the voice
    bool mutingEndsSolo = true;       // off while a document brings both
    bool marksEdits = true;           // off while a sound that people know comes back as a whole
};
