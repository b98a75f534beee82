#pragma once

#include <functional>
#include <optional>

#include "cma/job_tools/node_images.h"

// The stored form of a voice: the voice itself, and the effects, the part equalizer and the arpeggio that it is played
// with in voice mode.
namespace CMA {

class JobTools;

// The things that are written or read with a voice, although they don't belong to it alone.
struct VoiceContentScope {
    bool effects = true; // reverb, chorus and the part equalizer
    bool arpeggioCommon = true;
    bool arpeggioPart = true;
};

// Appends the voice of a part. Sections out of scope are copied from the original content, if there is one.
KV_API void writeVoiceContent(ContSrv::Data& data, CoreModel& models, unsigned part,
                              const VoiceContentScope& scope = {}, const ContSrv::Data* original = nullptr);

// Loads a voice into a part, from the start of the data. Returns false and changes nothing if the content is damaged.
// setUpPart is called after the voice is read, and before the part equalizer and the arpeggio.
[[nodiscard]] KV_API bool readVoiceContent(ContSrv::Data& data, CoreModel& models, unsigned part,
                                           const VoiceContentScope& scope = {},
                                           const std::function<void()>& setUpPart = {});

enum class VoiceSection : unsigned {
    VoiceCommon = 0,
    Reverb = 1,
    Chorus = 2,
    Insertion = 3,
    PartEq = 4,
    ArpeggioCommon = 9,
    ArpeggioPart = 10,
    Element = 11,
};
// Moves the data to the start of a section. False if there is no such section.
[[nodiscard]] KV_API bool seekContentSection(ContSrv::Data& data, VoiceSection section, unsigned element = 0);

// Changes only the name of the voice. It uses the models as working space. False if the content is damaged.
[[nodiscard]] KV_API bool renameVoiceContent(ContSrv::Data& data, CoreModel& models, const std::string& name);

// Nothing if the content is damaged.
KV_API std::optional<VoiceType> typeOfVoiceContent(ContSrv::Data& data, JobTools& tools);

} // namespace CMA
