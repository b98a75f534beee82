/*
 * Edits one set of models and turns it into the content of voices and multis. A voice begins with
 * startVoice and a multi with startMulti, which clear what the previous one left; then come names,
 * waveforms and settings, and finally makeVoice or makeMulti. A single voice uses the models of
 * part 0. m_elementLayers holds the layer of each element in use, so waveforms must be added
 * before settings for elements can reach them.
 */
#include "sound_maker.h"

#include <algorithm>
#include <array>

#include "cma/job_tools/multi_content.h"
#include "cma/job_tools/voice_content.h"
#include "cma/tables/part_and_voice_settings.h"

namespace {

using namespace CMA;

constexpr unsigned char farLeft = 1;
constexpr unsigned char farRight = 127;
constexpr unsigned arpeggioSum = 5; // types in a part

// The highest velocity of each loudness, for one to six loudnesses.
constexpr std::array<std::array<unsigned char, 6>, 6> loudnessEnds{
    {{127}, {88, 127}, {62, 100, 127}, {48, 80, 108, 127}, {40, 66, 90, 112, 127}, {32, 54, 74, 94, 113, 127}}};

std::string padded(std::string name)
{
    // Fills the name up with blanks, so that a shorter name takes the full length. "Upright" gets
    // 13 of them.
    name.resize(SoundMaker::nameLength, ' ');
    return name;
}

// Applies the setting to the first block that has the parameter.
template <class... Blocks> bool applyToFirst(const Setting& setting, Blocks&... blocks)
{
    // Stops at the first block that knows the parameter. If two blocks share a name, the order of
    // the arguments decides.
    return (::apply(setting, blocks) || ...);
}

void requireParameter(bool isFound, const Setting& setting, const TableLine& line)
{
    if (!isFound)
        throw TableError(line, inQuotes(setting.scope) + " has no parameter " + inQuotes(setting.parameter));
}

// Adds the line to the fault of a value that the parameter can't have.
template <class Action> void withFaultsOf(const TableLine& line, Action action)
{
    try {
        action();
    } catch (const std::out_of_range& fault) {
        // The fault comes from code that knows the parameter but not the line of the table.
        throw TableError(line, fault.what());
    }
}

template <class Part> void choosePartArpeggios(Part& part, unsigned firstType)
{
    // The part gets consecutive types: a first type of 21 selects 21 to 25.
    for (unsigned i = 0; i < arpeggioSum; ++i)
        part.param16.setValue(firstType + i, i, false);
}

} // namespace

SoundMaker::SoundMaker()
{
    startMulti();
}

void SoundMaker::startVoice(VoiceType type)
{
    auto& multi = m_models.getMultiModel();
    m_models.getVoiceModel(0).initialize(type);
    auto& arpeggio = m_models.getArpeggioModel();
    arpeggio.initialize(false, false, true);
    arpeggio.parts[0].initialize(type, false);
    arpeggio.common.param8.setValue(1, ArpeggioCommonParam8::kSwitch, false);
    // A voice's settings for reverb, chorus and equalizer are kept in the multi and its first
    // part. Without this, those of the voice before would carry over.
    multi.reverb.initialize(false);
    multi.chorus.initialize(false);
    multi.parts[0].eq.initialize(false);
    // A drum voice has all its keys from the start, in layer 0, so settings for elements reach
    // each key. A normal voice starts without elements, and addLayer adds them.
    m_elementLayers.assign(type == VoiceType_Drum ? keySum : 0, 0);
}

void SoundMaker::nameVoice(const std::string& name)
{
    m_models.getVoiceModel(0).common.name.setString(padded(name).c_str(), false);
}

void SoundMaker::setCategories(const VoiceCategory& first, const VoiceCategory& second)
{
    using namespace VoiceCommonParam8;
    auto& common = m_models.getVoiceModel(0).common.param8;
    common.setValue(first.main, kVoiceCategory1Main, false);
    common.setValue(first.sub, kVoiceCategory1Sub, false);
    common.setValue(second.main, kVoiceCategory2Main, false);
    common.setValue(second.sub, kVoiceCategory2Sub, false);
}

void SoundMaker::addLayer(const Sampled& waves, const TableLine& line)
{
    using namespace VoiceElementParam8;
    // One more than the layer of the last element, or 0 for the first layer.
    const unsigned layer = m_elementLayers.empty() ? 0 : m_elementLayers.back() + 1;
    if (waves.size() > loudnessEnds.size())
        throw TableError(line, "a layer has at most six loudnesses");
    unsigned char softest = 1;
    const auto addElement = [&](unsigned waveform, unsigned char pan, unsigned char loudest) {
        // Checked for each element, so a stereo waveform can also fail at its right half. The
        // elements added before then remain until the next startVoice.
        if (m_elementLayers.size() == elementSum)
            throw TableError(line, "a voice has only eight elements, a stereo waveform takes two");
        auto& element = m_models.getVoiceModel(0).elements[m_elementLayers.size()];
        element.param16.setValue(waveform, 0, false);
        element.param8.setValue(1, kElementAssign, false);
        element.param8.setValue(layer, kElementGroupNumber, false);
        element.param8.setValue(pan, kPan, false);
        element.param8.setValue(softest, kVelocityLimitLow, false);
        element.param8.setValue(loudest, kVelocityLimitHigh, false);
        m_elementLayers.push_back(layer);
    };
    for (unsigned i = 0; i < waves.size(); ++i) {
        // The row depends on the number of loudnesses. With two, the first covers velocities 1 to
        // 88 and the second 89 to 127.
        const unsigned char loudest = loudnessEnds[waves.size() - 1][i];
        // No right waveform means mono, which is one element in the middle, at 64. Stereo takes
        // two elements with the same velocities, one on each side.
        addElement(waves[i].left, waves[i].right ? farLeft : 64, loudest);
        if (waves[i].right)
            addElement(waves[i].right, farRight, loudest);
        // The next loudness begins right above this one, without a gap or an overlap. After the
        // last one this is 128, which is no longer used.
        softest = loudest + 1;
    }
}

void SoundMaker::setKey(unsigned key, unsigned waveform)
{
    // The key is an index from 0 and must be within the elements, as it isn't checked here.
    // Nothing but the waveform changes.
    m_models.getVoiceModel(0).elements[key].param16.setValue(waveform, 0, false);
}

bool SoundMaker::applyOne(const Setting& setting)
{
    auto& voice = m_models.getVoiceModel(0);
    auto& multi = m_models.getMultiModel();
    auto& arpeggio = m_models.getArpeggioModel();
    // The scope selects the blocks to search. False means that they lack the parameter, which the
    // callers report. "element" isn't handled here, because it needs to know which elements are
    // meant.
    if (setting.scope == "voice")
        return applyToFirst(setting, voice.common.param8, voice.insertion.param8);
    if (setting.scope == "insertion A")
        return applyToFirst(setting, voice.insertion.blocks[0].param16);
    if (setting.scope == "insertion B")
        return applyToFirst(setting, voice.insertion.blocks[1].param16);
    if (setting.scope == "vocoder")
        return applyToFirst(setting, voice.insertion.param16);
    if (setting.scope == "reverb")
        return applyToFirst(setting, multi.reverb.param16, multi.reverb.param8);
    if (setting.scope == "chorus")
        return applyToFirst(setting, multi.chorus.param16, multi.chorus.param8);
    if (setting.scope == "equalizer")
        return applyToFirst(setting, multi.parts[0].eq.param8);
    if (setting.scope == "arpeggio")
        return applyToFirst(setting, arpeggio.parts[0].param8, arpeggio.common.param8, arpeggio.common.param16);
    if (setting.scope == "audition")
        return applyToFirst(setting, voice.audition.param8, voice.audition.param16);
    if (setting.scope == "master")
        return applyToFirst(setting, multi.masterEffect.param16, multi.masterEffect.param8, multi.masterEq.param8);
    // The line isn't known here. withFaultsOf in the callers turns this into a TableError.
    throw std::out_of_range("nothing is called " + inQuotes(setting.scope));
}

void SoundMaker::applyToElement(unsigned element, const Setting& setting, const TableLine& line)
{
    requireParameter(::apply(setting, m_models.getVoiceModel(0).elements[element].param8), setting, line);
}

void SoundMaker::apply(const Settings& settings, const TableLine& line)
{
    withFaultsOf(line, [&] {
        for (const Setting& setting : settings) {
            if (setting.scope != "element") {
                requireParameter(applyOne(setting), setting, line);
                continue;
            }
            // Only elements in use are changed. Before the first layer of a normal voice there are
            // none, and the setting has no effect.
            for (unsigned element = 0; element < m_elementLayers.size(); ++element)
                applyToElement(element, setting, line);
        }
    });
}

void SoundMaker::applyToLayer(unsigned layer, const Settings& settings, const TableLine& line)
{
    for (unsigned element = 0; element < m_elementLayers.size(); ++element) {
        // An element's index serves as the key here. Both elements of a stereo waveform are in the
        // same layer and get the same settings.
        if (m_elementLayers[element] == layer)
            applyToKey(element, settings, line);
    }
}

void SoundMaker::applyToKey(unsigned key, const Settings& settings, const TableLine& line)
{
    withFaultsOf(line, [&] {
        for (const Setting& setting : settings) {
            // The other scopes belong to the whole voice, so a setting for one layer or key would
            // change all of them.
            if (setting.scope != "element")
                throw TableError(line, "a single layer or key has no " + inQuotes(setting.scope));
            applyToElement(key, setting, line);
        }
    });
}

void SoundMaker::playArpeggios(unsigned firstType)
{
    choosePartArpeggios(m_models.getArpeggioModel().parts[0], firstType);
}

// The last effect may have left values that the current one doesn't use. The voice is read into new models, which drops
// them.
ContSrv::Data SoundMaker::makeVoice()
{
    ContSrv::Data data;
    writeVoiceContent(data, m_models, 0);
    TemporaryCoreModel clean(&m_manager);
    // A logic_error rather than a fault of a table, since the data was written just above.
    if (!readVoiceContent(data, clean, 0))
        throw std::logic_error("a new voice cannot be read");
    ContSrv::Data cleanData;
    writeVoiceContent(cleanData, clean, 0);
    return cleanData;
}

ContSrv::Data SoundMaker::makeSampleVoice()
{
    ContSrv::Data data = makeVoice();
    const unsigned phrase = m_models.getVoiceModel(0).audition.getImageSize(ModelSrv::ModelPartIndex_All);
    // Cuts off the audition phrase and the number before it that holds its size. This relies on
    // both being the last things in a voice: a phrase of 100 bytes shortens the data by 100 +
    // sizeof(phrase).
    data.setUsedSize(data.getUsedSize() - sizeof(phrase) - phrase);
    return data;
}

std::string SoundMaker::describeVoice()
{
    using namespace VoiceCommonParam8;
    auto& common = m_models.getVoiceModel(0).common;
    std::string text = common.name.getString();
    // Removes the padding before the categories are added. If the name is all blanks, npos + 1 is
    // 0 and the whole text goes.
    text.erase(text.find_last_not_of(' ') + 1);
    const auto category = [&](unsigned index) { return common.param8.getValue(index); };
    m_work.addCategoryString(text, category(kVoiceCategory1Main), category(kVoiceCategory1Sub),
                             category(kVoiceCategory2Main), category(kVoiceCategory2Sub));
    return text;
}

void SoundMaker::startMulti()
{
    // The models of the voices stay as they are. setPartVoice reads a new voice into that of its
    // part.
    m_models.getMultiModel().initialize(false);
    m_models.getArpeggioModel().initialize(false, false, true);
}

void SoundMaker::nameMulti(const std::string& name)
{
    m_models.getMultiModel().common.name.setString(padded(name).c_str(), false);
}

void SoundMaker::setPartVoice(unsigned part, const PresetVoice& voice)
{
    auto& target = m_models.getMultiModel().parts[part];
    // The number holds bank select and program in one byte each, and the masks drop the top bit of
    // the lower two. 0x408081 gives 0x40, 0 and program 1.
    target.voice.setValue(voice.contentNumber >> 16, PartVoice::kBankSelectMsb, false);
    target.voice.setValue(voice.contentNumber >> 8 & 0x7F, PartVoice::kBankSelectLsb, false);
    target.voice.setValue(voice.contentNumber & 0x7F, PartVoice::kProgramNumber, false);
    // Reading works on a copy, so the preset voice stays unchanged for other parts.
    ContSrv::Data content = voice.content;
    const bool isWhole = readVoiceContent(content, m_models, part, {false, false, false});
    auto& played = m_models.getVoiceModel(part);
    if (!isWhole || played.getVoiceType() == VoiceType_Drum) // a drum voice has none of these settings
        return;
    // Takes over how the voice is to be played, as the part has settings of its own for this. It
    // overwrites them, so changes to the part must come afterwards.
    for (const SharedSetting& setting : playSettings)
        target.param8.setValue(played.common.param8.getValue(setting.voice), setting.part, false);
}

void SoundMaker::applyToPart(unsigned part, const Settings& settings, const TableLine& line)
{
    auto& target = m_models.getMultiModel().parts[part];
    auto& arpeggio = m_models.getArpeggioModel().parts[part];
    withFaultsOf(line, [&] {
        for (const Setting& setting : settings) {
            // Only "part" and "arpeggios" concern this part. Other scopes go to applyOne, so a
            // reverb setting in the words of one part changes the reverb of the whole multi.
            const bool isFound = setting.scope == "part"        ? applyToFirst(setting, target.param8, target.eq.param8)
                                 : setting.scope == "arpeggios" ? applyToFirst(setting, arpeggio.param8)
                                                                : applyOne(setting);
            requireParameter(isFound, setting, line);
        }
    });
}

void SoundMaker::playPartArpeggios(unsigned part, unsigned firstType)
{
    auto& arpeggio = m_models.getArpeggioModel();
    choosePartArpeggios(arpeggio.parts[part], firstType);
    // Without this switch, those of the parts have no effect.
    arpeggio.common.param8.setValue(1, ArpeggioCommonParam8::kSwitch, false);
}

ContSrv::Data SoundMaker::makeMulti()
{
    ContSrv::Data data;
    writeMultiContent(data, m_models);
    // As in makeVoice, the content goes through new models, which drops leftovers. The current
    // multi isn't reset, so it can be named and made again, as MultiMaker does after comparing the
    // nameless content.
    TemporaryCoreModel clean(&m_manager);
    if (!isMultiContent(data, clean))
        throw std::logic_error("a new multi cannot be read");
    readMultiContent(data, clean);
    ContSrv::Data cleanData;
    writeMultiContent(cleanData, clean);
    return cleanData;
}
