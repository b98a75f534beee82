#pragma once

#include <string>

#include "cma/model_updaters/temporary_core_model.h"
#include "content_service/data.h"
#include "content_service/work.h"
#include "instruments.h"
#include "settings.h"

struct VoiceCategory {
    unsigned char main = 16; // no category
    unsigned char sub = 0;
};

struct PresetVoice {
    unsigned contentNumber;
    ContSrv::Data content; // empty if the voice is faulty
};

// Makes sounds with the device model, so that their files contain exactly what it loads.
class SoundMaker {
public:
    static constexpr unsigned elementSum = 8;
    static constexpr unsigned keySum = 73;
    static constexpr unsigned nameLength = 20;

    SoundMaker();

    // Begins with an initialised voice. Layers fill the elements of a normal voice, keys those of a drum voice.
    void startVoice(CMA::VoiceType type);
    void nameVoice(const std::string& name);
    void setCategories(const VoiceCategory& first, const VoiceCategory& second);
    void addLayer(const Sampled& waves, const TableLine& line);
    void setKey(unsigned key, unsigned waveform);
    // These throw a TableError for the line that the settings belong to.
    void apply(const Settings& settings, const TableLine& line);
    void applyToLayer(unsigned layer, const Settings& settings, const TableLine& line);
    void applyToKey(unsigned key, const Settings& settings, const TableLine& line);
    void playArpeggios(unsigned firstType); // chooses this type and the next four

    ContSrv::Data makeVoice();
    // Makes a voice for the user's own samples, which has no audition phrase.
    ContSrv::Data makeSampleVoice();
    // Returns the voice's categories and its name, for the catalog.
    std::string describeVoice();

    // Begins with an initialised multi.
    void startMulti();
    void nameMulti(const std::string& name);
    // Sets the part's voice, and the settings that the part gets when this voice is chosen.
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
