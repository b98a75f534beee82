#pragma once

#include "cma/updaters/block_updater.h"

namespace CMA {

// For the common parameters of a voice. The assignable knobs of the single voice act as if they were turned on
// the device.
class KV_API VoiceCommonParam8ConvertUpdater : public BulkParam8Updater {
public:
    explicit VoiceCommonParam8ConvertUpdater(const UpdaterContext& context);

protected:
    void execUpdate(ModelSrv::ModelPart* part, unsigned char value, unsigned index) override;

private:
    void updateToAssignableKnobValue(ModelSrv::ModelPart* part, unsigned char value, unsigned controlNumberIndex);
};

// For elements and drum keys: packs their switches, and keeps muted elements silent.
class KV_API VoiceElementParam8ConvertUpdater : public BulkParam8Updater {
public:
    explicit VoiceElementParam8ConvertUpdater(const UpdaterContext& context);

protected:
    void execUpdate(ModelSrv::ModelPart* part, unsigned char value, unsigned index) override;

private:
    bool isSilenced(ModelSrv::ModelPart* part) const;
};

// The updaters of the voice models, one for each kind of block.
struct KV_API VoiceParameterUpdater {
    explicit VoiceParameterUpdater(const UpdaterContext& context);

    NameUpdater commonName;
    VoiceCommonParam8ConvertUpdater commonParam8;
    BulkParam8Updater insertionParam8;
    BulkEffectParam16Updater insertionL;
    BulkEffectParam16Updater insertionA;
    BulkEffectParam16Updater insertionB;
    MidiParam8Updater auditionParam8;
    MidiParam16Updater auditionParam16;
    VoiceElementParam8ConvertUpdater elementParam8;
    BulkParam16Updater elementParam16;
};

} // namespace CMA
