#pragma once

#include "cma/updaters/block_updater.h"
#include "cma/updaters/compare_updaters.h"

namespace CMA {

// For the mute switches of the multi's parts.
class KV_API AdditionalMultiPartParam8Updater : public EditorParam8Updater {
public:
    using EditorParam8Updater::EditorParam8Updater;

protected:
    void execUpdate(ModelSrv::ModelPart* part, unsigned char value, unsigned index) override;
};

// For the switches that take effects out of the sound.
class KV_API AdditionalEfBypassParam8Updater : public EditorParam8Updater {
public:
    using EditorParam8Updater::EditorParam8Updater;

protected:
    void execUpdate(ModelSrv::ModelPart* part, unsigned char value, unsigned index) override;
};

// For the device's assignable switches, of which each part has its own.
class KV_API AdditionalAsgnSwParam8Updater : public MidiParam8Updater {
public:
    explicit AdditionalAsgnSwParam8Updater(const UpdaterContext& context);

protected:
    void execUpdate(ModelSrv::ModelPart* part, unsigned char value, unsigned index) override;
};

// Sends its values no matter who changes them.
template <class T> class KV_API AlwaysSendingUpdater : public ModelSrv::ModelUpdater<T> {
public:
    explicit AlwaysSendingUpdater(SendMessageTools& messages) : m_messages(messages) {}

protected:
    SendMessageTools& m_messages;
};

struct KV_API AdditionalUtilityParam8Updater : AlwaysSendingUpdater<unsigned char> {
    using AlwaysSendingUpdater::AlwaysSendingUpdater;
    void update(ModelSrv::ModelPart* part, unsigned char value, unsigned index) override;
};

struct KV_API AdditionalTempoParam16Updater : AlwaysSendingUpdater<unsigned short> {
    using AlwaysSendingUpdater::AlwaysSendingUpdater;
    void update(ModelSrv::ModelPart*, unsigned short value, unsigned) override { m_messages.sendTgTempo(value); }
};

struct KV_API AdditionalFavoriteParam8Updater : AlwaysSendingUpdater<unsigned char> {
    using AlwaysSendingUpdater::AlwaysSendingUpdater;
    void update(ModelSrv::ModelPart* part, unsigned char value, unsigned index) override;
};

// The updaters of the additional model. Its other sets concern only the editor.
struct KV_API AdditionalParameterUpdater {
    explicit AdditionalParameterUpdater(const UpdaterContext& context);

    // Ends every compare without a notification. Call it when the state of the device changes.
    void resetCompare();

    AdditionalVoicePartParam8Updater voicePartParam8;
    AdditionalMultiParam8Updater multiParam8;
    AdditionalMultiPartParam8Updater multiPartParam8;
    MidiParam8Updater auditionParam8;
    AdditionalUtilityParam8Updater utilityParam8;
    AdditionalEfBypassParam8Updater efSwitchParam8;
    AdditionalAsgnSwParam8Updater asgnSwParam8;
    MidiParam8Updater tempoParam8;
    AdditionalTempoParam16Updater tempoParam16;
    AdditionalFavoriteParam8Updater favoriteParam8;
};

} // namespace CMA
