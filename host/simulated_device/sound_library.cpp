#include "host/simulated_device/sound_library.h"

#include <atomic>
#include <string>

#include "bulk-dump-assistant/bda/assistant.h"
#include "cma/assistant/assistant.h"
#include "cma/jobs/mix_init_job.h"
#include "console/content/embedded_content.h"
#include "console/foundation/editor_midi_messages.h"
#include "content_service/file.h"
#include "contsrv/station_server.h"
#include "include/device_address_names.h"

namespace {

std::string newRoot()
{
    static std::atomic<int> count = 0;
    const std::string root = "/SIMULATED UNIT " + std::to_string(++count);
    registerEmbeddedContent(root);
    return root;
}

struct Collector : BDA::BulkDumpBridge {
    using BulkDumpBridge::BulkDumpBridge;

    void sendBulkMessage(const unsigned char* bytes, unsigned int length, BDA::DevicePortNum) override
    {
        dumps.emplace_back(bytes, bytes + length);
    }

    std::vector<MessageBytes> dumps;
};

} // namespace

struct SoundLibrary::Model {
    ~Model() { ContSrv::File::remove((root + "/*").c_str()); }

    std::string root = newRoot();
    EvtSrv::EventPortManager events;
    CMA::SendMessageBridge nobody;
    ContSrv::StationServer server{
        &events, 128, 0, 0, 1, 0, 0, 0, (root + "/Preset").c_str(), (root + "/UserTemplate").c_str(), true, false};
    CMA::Assistant device{&events, {}, &nobody, nullptr, false};
    BDA::BulkDumpAssistant bulk{&events, device.getBulkReceiver(), device.getJobTools(), device.getWork()};
    Collector collector{bulk};
};

SoundLibrary::SoundLibrary() : m_model(std::make_unique<Model>())
{
    m_model->device.changeState(StmcSrv::StateTyp_GeneralMulti, StmcSrv::StateTyp_GeneralMain);
    CMA::JobMixInit(m_model->device.getJobTools()).initializeMix({.all = true});
}

SoundLibrary::~SoundLibrary() = default;

std::vector<MessageBytes> SoundLibrary::dumps(const ZebEditorMidi::Address& address)
{
    ZebEditorMidi::CBulkDumpRequest request;
    request.setAddress(address);
    m_model->collector.dumps.clear();
    m_model->bulk.receiveBulkDump(request.msg(), request.size(), BDA::DevicePort_Editor);
    return std::move(m_model->collector.dumps);
}

void SoundLibrary::store(const std::vector<MessageBytes>& dumps)
{
    const ZebEditorMidi::Address file(DeviceAddress::kFileHigh, dumps.front()[8], dumps.front()[9]);
    const std::vector<MessageBytes> before = this->dumps(file);
    for (MessageBytes dump : dumps) {
        dump[2] = 0; // the model has device number 0
        m_model->bulk.receiveBulkDump(dump.data(), static_cast<unsigned>(dump.size()), BDA::DevicePort_Editor);
    }
    m_hasOthers |= this->dumps(file) != before;
}
