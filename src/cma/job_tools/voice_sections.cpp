#include <algorithm>

#include "cma/job_tools/voice_content.h"

namespace CMA {

bool seekContentSection(ContSrv::Data& data, VoiceSection section, unsigned element)
{
    const auto skip = [&data](unsigned sectionSum) {
        while (sectionSum > 0 && skipSection(data))
            --sectionSum;
        return sectionSum == 0;
    };
    constexpr VoiceSection head[] = {VoiceSection::VoiceCommon, VoiceSection::Insertion, VoiceSection::Reverb,
                                     VoiceSection::Chorus};
    constexpr VoiceSection tail[] = {VoiceSection::PartEq, VoiceSection::ArpeggioCommon, VoiceSection::ArpeggioPart};
    data.seekPayload(0);
    if (const auto* found = std::ranges::find(head, section); found != std::end(head))
        return skip(found - head);
    unsigned elementSum = 0;
    if (!skip(std::size(head)) || data.read(&elementSum, 1) != 1)
        return false;
    if (section == VoiceSection::Element)
        return element < elementSum && skip(element);
    const auto* found = std::ranges::find(tail, section);
    return found != std::end(tail) && skip(elementSum) && skip(found - tail);
}

} // namespace CMA
