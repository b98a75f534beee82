#pragma once

#include <string>

#include "cma/model_updaters/temporary_core_model.h"
#include "content_service/data.h"
#include "content_service/work.h"
#include "instruments.h"
#include "settings.h"

struct VoiceCategory {
    unsigned char main = 16; // none
    unsigned char sub = 0;
};

struct PresetVoice {
    unsigned contentNumber;
    ContSrv::Data content; // empty when the voice is faulty
};

// Makes sounds with the device model, so that their files hold exactly what it will load.
class SoundMaker {
public:
    static constexpr unsigned elementSum = 8;
    static constexpr unsigned keySum = 73;
    static constexpr unsigned nameLength = 20;

    SoundMaker();

    // A voice starts as an initialized one. Layers fill its elements, and keys are those of a drum voice.
    void startVoice(CMA::VoiceType type);
    void nameVoice(const std::string& name);
    void setCategories(const VoiceCategory& first, const VoiceCategory& second);
    void addLayer(const Sampled& waves, const TableLine& line);
    void setKey(unsigned key, unsigned waveform);
    // Throws a TableError for the line that the settings belong to.
    void apply(const Settings& settings, const TableLine& line);
    void applyToLayer(unsigned layer, const Settings& settings, const TableLine& line);
    void applyToKey(unsigned key, const Settings& settings, const TableLine& line);
    void playArpeggios(unsigned firstType); // this one and the four behind it

    ContSrv::Data makeVoice();
    // A voice that plays the user's own samples has no audition phrase.
    ContSrv::Data makeSampleVoice();
    // What a catalog says of the voice: its categories and its name.
    std::string describeVoice();

    // A multi starts as an initialized one, too.
    void startMulti();
    void nameMulti(const std::string& name);
    // The part gets the settings that choosing the voice would give it.
    void setPartVoice(unsigned part, const PresetVoice& voice);
    void applyToPart(unsigned part, const Settings& settings, const TableLine& line);
    void playPartArpeggios(unsigned part, unsigned firstType);
    ContSrv::Data makeMulti();

private:
    [[nodiscard]] bool applyOne(const Setting& setting);
    void applyToElement(unsigned element, const Setting& setting, const TableLine& line);

    EvtSrv::EventPortManager m_manager;
    ContSrv::Work m_work{&m_manager, ContSrv::cmsName};
    CMA::TemporaryCoreModel m_models{&m_manager};
    std::vector<unsigned> m_elementLayers; // the layer of each element in use
};
