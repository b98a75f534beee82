#pragma once

#include <array>

#include "cma/updaters/editor_updater.h"

// These updaters compare an edited sound with the stored one. The job exchanges the sounds, and while the user hears
// the stored one, values from the device are not loaded.
namespace CMA {

// What was last told to the device. It can't be read from the model, because an edit changes the mode there without a
// notification.
struct CompareState {
    unsigned char mode = 0;
    unsigned char storeFlag = 0;
};

// For the multi: compare, solo and the current part.
class KV_API AdditionalMultiParam8Updater : public EditorParam8Updater {
public:
    using EditorParam8Updater::EditorParam8Updater;

    // Ends every compare. Call it when the state of the device changes.
    void resetCompare() { m_compare = {}; }

protected:
    void execUpdate(ModelSrv::ModelPart* part, unsigned char value, unsigned index) override;

private:
    void updateToModeEditCompare(unsigned char mode);
    void recallCompare(bool compare);
    void sendSolo(unsigned char solo, unsigned char currentPart);

    CompareState m_compare;
};

// For the voices of all parts.
class KV_API AdditionalVoicePartParam8Updater : public ModelSrv::ModelUpdater<unsigned char> {
public:
    explicit AdditionalVoicePartParam8Updater(const UpdaterContext& context) : m_context(context) {}

    void resetCompare() { m_compare = {}; }

    void update(ModelSrv::ModelPart* part, unsigned char value, unsigned index) override;

private:
    void updateToModeEditCompare(unsigned part, unsigned char mode);
    void recallCompare(unsigned part, bool compare);

    const UpdaterContext& m_context;
    std::array<CompareState, AdditionalParameterModel::PartSum> m_compare;
};

} // namespace CMA
