#include "cma/job_tools/node_images.h"
#include "cma/tables/parameter_indexes.h"
#include "contsrv/conversion/content_converter.h"
#include "contsrv/conversion/converter_models.h"
#include "contsrv/conversion/effects.h"
#include "contsrv/conversion/multi_fields.h"

namespace ContSrv {

using CMA::writeNodeImage;

namespace {

// Offsets of the settings. Two instruments of the previous series keep them in different places.
struct Layout {
    unsigned int receiveBulk; // the device number follows
    unsigned int daw;
    unsigned int masterEq;
    unsigned int masterEffect;
    unsigned int sequencer;

    unsigned int size() const { return daw + 1; } // the last setting
};

constexpr Layout standard{
    .receiveBulk = 0x4C6, .daw = 0x613, .masterEq = 0xCC, .masterEffect = 0xE0, .sequencer = 0x4E5};
constexpr Layout alternate{
    .receiveBulk = 0xF3, .daw = 0x220, .masterEq = 0x9C, .masterEffect = 0xB0, .sequencer = 0x112};

constexpr unsigned int Common = 0x60;
constexpr unsigned int AudioInputParts = 2;
constexpr unsigned int MicroTunings = 8;

void convertCommon(CMA::SystemParameterModel::SystemNode& system, const unsigned char* record, const Layout& layout)
{
    using namespace CMA::SystemParam8;
    constexpr unsigned int dawType = 44;
    setFields(system.param8, systemFields, record + Common);
    unsigned short tune = 0;
    for (const unsigned int offset : {2, 3, 4, 5})
        tune = tune << 4 | (record[Common + offset] & 0x0F);
    system.param16.setValue(tune, 0, false);
    system.param8.setValue(record[layout.receiveBulk], kReceiveBulk, false);
    system.param8.setValue(record[layout.receiveBulk + 1], kDeviceNumber, false);
    system.param8.setValue(record[layout.daw] == 2, dawType, false);
}

_ContSrvResult convertSettings(CMA::SystemParameterModel& system, const Data& source, Data& target,
                               const Layout& layout)
{
    if (source.getSize() < layout.size())
        return ContSrvResult_ReadError;
    const unsigned char* record = source.getPayload();
    system.initialize(false);
    convertCommon(system.system, record, layout);
    writeNodeImage(target, system.system);
    for (unsigned int part = 0; part < AudioInputParts; ++part)
        writeNodeImage(target, system.audioInputParts[0]);

    convertMasterEq(system.master.eq, record + layout.masterEq);
    convertMasterEffect(system.master.effect, record + layout.masterEffect);
    writeNodeImage(target, system.master);

    auto& tuning = system.microTunings[0];
    for (unsigned int number = 1; number <= MicroTunings; ++number) {
        tuning.name.setString(("Init Tuning " + std::to_string(number)).c_str(), false);
        writeNodeImage(target, tuning);
    }

    for (const unsigned int parameter : {CMA::SequencerParam8::kMidiSync, CMA::SequencerParam8::kMidiClockOut})
        system.sequencer.param8.setValue(record[layout.sequencer + parameter], parameter, false);
    writeNodeImage(target, system.sequencer);
    for (auto& setup : system.quickSetups)
        writeNodeImage(target, setup);
    return ContSrvResult_Success;
}

} // namespace

_ContSrvResult ContentConverter::convertSystemSetup(Data* source, Data* target)
{
    return convertSettings(m_models->system, *source, *target, standard);
}

_ContSrvResult ContentConverter::convertAlternateSystemSetup(Data* source, Data* target)
{
    return convertSettings(m_models->system, *source, *target, alternate);
}

} // namespace ContSrv
