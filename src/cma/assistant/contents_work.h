#pragma once

#include "cma/jobs/system_reflect.h"
#include "cma/jobs/waveform_reflect.h"
#include "content_service/work.h"

namespace CMA {

// The stored contents, as the device model works with them. It tells the content service which multi is played,
// follows the power-on mode, and brings into the models what the content service has loaded.
class KV_API ContentsWork : public ContSrv::Work {
public:
    using Work::Work;
    ~ContentsWork() override;

    // Sets the objects that this one works on from now on. They must outlive it.
    void attach(SystemReflect& systemReflect, UserWaveformReload& waveformReload, OutputControl& output,
                CoreModelServer& models);

    void markDialogExecuted() override;
    // Loads the settings. If keep is 0, it also resets the editor's own state and applies the power-on mode.
    void reflectSystemContent(const char* path, unsigned keep) override;
    void reloadUserWaveforms() override;
    void resendUserArpeggioTypes() override;

private:
    template <void (ContentsWork::*follow)(unsigned char value, unsigned index)>
    struct Follower : ModelSrv::ModelUpdater<unsigned char> {
        explicit Follower(ContentsWork& owner) : m_owner(owner) {}
        void update(ModelSrv::ModelPart*, unsigned char value, unsigned index) override
        {
            (m_owner.*follow)(value, index);
        }

    private:
        ContentsWork& m_owner;
    };

    void followPowerOnTrigger(unsigned char value, unsigned index);
    void followCurrentMulti(unsigned char value, unsigned index);
    // again: loads the sound once more if it is played already.
    void applyPowerOnMode(bool again);
    void playMulti(bool again);
    void playVoice(const BankSelect& bank, bool again);

    struct Attached {
        SystemReflect& systemReflect;
        UserWaveformReload& waveformReload;
        GeneralStateManagementTool& generalState;
        CoreModelServer& models;
    };
    std::optional<Attached> m_attached;
    Follower<&ContentsWork::followPowerOnTrigger> m_powerOnTrigger{*this};
    Follower<&ContentsWork::followCurrentMulti> m_currentMulti{*this};
};

} // namespace CMA
