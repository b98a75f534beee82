#pragma once

#include <functional>
#include <optional>

#include "cma/job_tools/node_images.h"

// The stored form of a voice: the voice itself, and with it the effects, the part equalizer and the arpeggio that it
// plays with when it is played alone.
namespace CMA {

class JobTools;

// What takes part of that which does not belong to the voice alone.
struct VoiceContentScope {
    bool effects = true; // reverb, chorus and the part equalizer
    bool arpeggioCommon = true;
    bool arpeggioPart = true;
};

// Appends the voice of a part. What is out of scope is taken from the original content, if there is one.
KV_API void writeVoiceContent(ContSrv::Data& data, CoreModel& models, unsigned part,
                              const VoiceContentScope& scope = {}, const ContSrv::Data* original = nullptr);

// Loads it into a part, from the start of the data. False, with nothing changed, when the content is damaged.
// setUpPart runs between the voice and what it plays with.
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
// Puts the data where a section begins. False when there is no such one.
[[nodiscard]] KV_API bool seekContentSection(ContSrv::Data& data, VoiceSection section, unsigned element = 0);

// Changes nothing in the voice but its name. The models are for its own use. False when the content is damaged.
[[nodiscard]] KV_API bool renameVoiceContent(ContSrv::Data& data, CoreModel& models, const std::string& name);

// Nothing when the content is damaged.
KV_API std::optional<VoiceType> typeOfVoiceContent(ContSrv::Data& data, JobTools& tools);

} // namespace CMA
