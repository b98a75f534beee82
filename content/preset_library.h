#pragma once

#include <optional>

#include "content_service/catalogs/catalog_file.h"
#include "file_pack.h"
#include "multi_maker.h"
#include "voice_maker.h"

// All preset contents, made from the tables in a folder. Whatever is wrong with a table becomes a fault. If there are
// faults, contents are missing.
class PresetLibrary {
public:
    explicit PresetLibrary(const std::filesystem::path& tables);

    // The files in the order in which they are registered.
    [[nodiscard]] const FilePack& getFiles() const { return m_files; }
    // The voice for each arpeggio type, from type 1 on: its bank select, and its program from 0.
    [[nodiscard]] const ContSrv::Data& getArpeggioVoices() const { return m_arpeggioVoices; }
    [[nodiscard]] const std::vector<std::string>& getFaults() const { return m_faults.getFaults(); }

private:
    void make(const std::filesystem::path& tables);
    void addNames(const std::filesystem::path& table, const std::string& catalogPath, unsigned sum, bool fromZero);
    void addMultis(MultiMaker& maker, const std::filesystem::path& table, const std::string& folder, unsigned sum);
    void makePresetVoices(VoiceMaker& maker, const std::filesystem::path& folder);
    void addPresetVoices();
    void addUserVoices();
    void findArpeggioVoices(const ArpeggioFamilies& families);

    // Sorts by name and ignores the case.
    struct FileNameOrder {
        bool operator()(const std::string& left, const std::string& right) const;
    };

    FaultList m_faults;
    SoundMaker m_sounds;
    ContSrv::Catalog m_voices;
    std::map<std::string, ContSrv::Data, FileNameOrder> m_voiceFiles;
    PresetVoices m_presetVoices;
    FilePack m_files;
    ContSrv::Data m_arpeggioVoices;
};
