/*
 * Drives the assistant with whole frames and checks what the user, the port and the models get
 * from it. The message tests put frames into a BulkDevice and take back its message ids and
 * answers, one test asks a BulkTable directly which addresses it takes in which order, and the job
 * tests start jobs and read the dumps that they send. The expected values rest on the settings
 * made just before, above all the device number, Receive Bulk, and whether a voice or a multi
 * plays.
 */
#include <gtest/gtest.h>

#include "bulk-dump-assistant/bda/tests/bulk_device.h"
#include "cma/tables/parameter_indexes.h"
#include "include/device_address_names.h"

using namespace BDA;
using Ids = BulkDevice::Ids;

namespace {

constexpr auto Voice = StmcSrv::StateTyp_GeneralVoice;
constexpr auto Multi = StmcSrv::StateTyp_GeneralMulti;

ModelSrv::ModelParameters<unsigned char>& systemOf(BulkDevice& device)
{
    return device.assistant.getSystemModel().system.param8;
}

} // namespace

// Each row gives a frame, two settings and the type expected. The high half of the third byte
// chooses the kind: 0x00 is a dump, 0x10 a parameter change, 0x20 a bulk request, and 0x50 is an
// error. The low half is the device number, so 0x25 is a bulk request for device 5. Receive Bulk
// stops only dumps and requests for them; the parameter messages are known without it.
TEST(BulkMessages, AreKnownByTheirFrame)
{
    // Beyond the numbers 0 to 15, which a frame can contain, the setting has two more values: 16
    // takes messages for every device and 17 takes none.
    constexpr unsigned char all = 16, off = 17;
    const Frame emptyDump = BulkDevice::makeDump({0, 0, 0});
    ASSERT_EQ(emptyDump, (Frame{0xF0, 0x43, 0, 0x7F, 0x03, 0, 0, 0, 0, 0, 0, 0xF7}));
    // With 200 bytes of data the frame has 212: ten before the data, then the checksum and 0xF7.
    Frame longDump = BulkDevice::makeDump({0x70, 0x20, 0}, Frame(200, 0x55));
    Frame brokenDump = longDump;
    // Byte 100 lies within the data, so only the checksum can show the change.
    brokenDump[100] ^= 1;
    Frame shortDump = longDump;
    // Of 212 bytes 205 stay, so five bytes of data, the checksum and 0xF7 are missing.
    shortDump.resize(205);
    const struct {
        Frame frame;
        unsigned char deviceNumber, receiveBulk;
        BulkMsgType type;
    } cases[] = {
        {{}, 0, 1, BulkMsg_NotSysEx},
        {{0xF1, 0x43}, off, 1, BulkMsg_NotSysEx},
        {{0xF0, 0x43, 0x20, 0x7F, 0x03, 0, 0, 0xF7}, 0, 1, BulkMsg_NotThisModel},
        {{0xF0, 0x42, 0x20, 0x7F, 0x03, 0, 0, 0, 0xF7}, 0, 1, BulkMsg_NotThisModel},
        {{0xF0, 0x43, 0x20, 0x7E, 0x0B, 0, 0, 0, 0xF7}, 0, 1, BulkMsg_NotThisModel},
        {{0xF0, 0x43, 0x20, 0x7F, 0x04, 0, 0, 0, 0xF7}, 0, 1, BulkMsg_NotThisModel},
        {{0xF0, 0x43, 0x20, 0x7F, 0x0B, 0, 0, 0, 0xF7}, 0, 1, BulkMsg_BulkRequest},
        {{0xF0, 0x43, 0x25, 0x7F, 0x03, 0, 0, 0, 0xF7}, 5, 1, BulkMsg_BulkRequest},
        {{0xF0, 0x43, 0x25, 0x7F, 0x03, 0, 0, 0, 0xF7}, all, 1, BulkMsg_BulkRequest},
        {{0xF0, 0x43, 0x25, 0x7F, 0x03, 0, 0, 0, 0xF7}, off, 1, BulkMsg_DeviceNumberOff},
        {{0xF0, 0x43, 0x10, 0x7F, 0x03, 0, 0, 0, 0xF7}, 5, 1, BulkMsg_WrongDeviceNumber},
        {{0xF0, 0x43, 0x10, 0x7F, 0x03, 0, 0, 0, 0xF7}, 0, 0, BulkMsg_ParamChange},
        {{0xF0, 0x43, 0x30, 0x7F, 0x03, 0, 0, 0, 0xF7}, 0, 0, BulkMsg_ParamRequest},
        {{0xF0, 0x43, 0x40, 0x7F, 0x03, 0, 0, 0, 0xF7}, 0, 0, BulkMsg_ParamChangeRequest},
        {{0xF0, 0x43, 0x50, 0x7F, 0x03, 0, 0, 0, 0xF7}, 0, 1, BulkMsg_Error},
        {{0xF0, 0x43, 0x20, 0x7F, 0x03, 0, 0, 0, 0xF7}, 0, 0, BulkMsg_ReceiveBulkOff},
        {{0xF0, 0x43, 0x20, 0x7F, 0x03, 0, 0, 0, 0, 0xF7}, 0, 1, BulkMsg_Error},
        {{0xF0, 0x43, 0x00, 0x7F, 0x03, 0, 0, 0, 0, 0, 0xF7}, 0, 1, BulkMsg_Error},
        {emptyDump, 0, 1, BulkMsg_BulkDump},
        {emptyDump, 0, 0, BulkMsg_ReceiveBulkOff},
        {longDump, 0, 1, BulkMsg_BulkDump},
        {brokenDump, 0, 1, BulkMsg_CheckSumError},
        {shortDump, 0, 1, BulkMsg_CheckSumError},
    };
    BulkDevice device;
    for (const auto& each : cases) {
        // All rows share one device, so each sets both values and none depends on the row before.
        systemOf(device).setValue(each.deviceNumber, CMA::SystemParam8::kDeviceNumber, false);
        systemOf(device).setValue(each.receiveBulk, CMA::SystemParam8::kReceiveBulk, false);
        // The sanitizer sees each byte that is read beyond the end of this copy.
        const auto size = static_cast<unsigned>(each.frame.size());
        // For the empty frame this is an array of no bytes, so even the first byte may be read
        // only after a look at the size.
        const std::unique_ptr<unsigned char[]> bytes(new unsigned char[size]);
        std::copy(each.frame.begin(), each.frame.end(), bytes.get());
        EXPECT_EQ(device.bulk.checkBulkDumpMessage(bytes.get(), size), each.type)
            << testing::PrintToString(each.frame) << " for device " << int(each.deviceNumber);
    }
}

// Each row sends its frames to a new device and compares all message ids in the order in which
// they were shown. An empty list means that the user hears nothing.
TEST(BulkMessages, TellTheUserWhatBecomesOfThem)
{
    // 0x15 and 0x35 both name device 5, while the device under test has number 0. Only the first,
    // a parameter change, leads to a message; the second is a parameter request.
    const Frame unknownDevice{0xF0, 0x43, 0x15, 0x7F, 0x03, 0, 0, 0, 0xF7};
    const Frame whoIsThere{0xF0, 0x43, 0x35, 0x7F, 0x03, 0x70, 0x00, 0x06, 0xF7};
    // A pointer to a function has no default arguments, so the rows below have to pass the empty
    // data themselves.
    const auto dump = BulkDevice::makeDump;
    Frame broken = dump({0x0E, 0x0F, 0}, {});
    // Without data the checksum comes right after the address, at byte 10.
    broken[10] ^= 1;
    const struct {
        const char* name;
        StmcSrv::StateType state;
        std::vector<Frame> frames;
        Ids ids;
    } cases[] = {
        {"a voice", Voice, {dump({0x0E, 0x0F, 0}, {}), dump({0x0F, 0x0F, 0}, {})}, {7, 8, 7, 8}},
        {"a stored voice", Voice, {dump({0x0E, 0x0A, 0}, {}), dump({0x0F, 0x0A, 0}, {})}, {7, 8, 1, 2}},
        {"a voice while a multi plays", Multi, {dump({0x0E, 0x0F, 0}, {})}, {18}},
        {"a drum voice for a normal one", Voice, {dump({0x0E, 0x2F, 0}, {})}, {18}},
        {"a factory voice", Voice, {dump({0x0E, 0x00, 0}, {}), dump({0x0F, 0x00, 0}, {})}, {7, 8, 1, 2, 17}},
        {"a block of the wrong length", Voice, {dump({0x00, 0x00, 0}, {1})}, {7, 8, 17}},
        {"an unknown block", Voice, {dump({0x00, 0x77, 0}, {1})}, {7, 8}},
        {"a block for others", Voice, {dump({0x12, 0x00, 0}, {1})}, {}},
        {"a footer without header", Voice, {dump({0x0F, 0x00, 0}, {})}, {17}},
        {"a wrong checksum", Voice, {broken}, {13}},
        {"another device's message", Voice, {unknownDevice}, {16}},
        {"the question who is there", Voice, {whoIsThere}, {}},
        {"a request", Voice, {{0xF0, 0x43, 0x20, 0x7F, 0x03, 0x0E, 0x0F, 0, 0xF7}}, {9, 10}},
        {"a request for a part of a voice", Voice, {{0xF0, 0x43, 0x20, 0x7F, 0x03, 0x40, 0, 0, 0xF7}}, {9, 10, 17}},
    };
    for (const auto& each : cases) {
        // Some rows open a transfer and never close it, so a device kept from one row would spoil
        // the next.
        BulkDevice device(each.state);
        systemOf(device).setValue(0, CMA::SystemParam8::kDeviceNumber, false);
        for (const Frame& frame : each.frames)
            device.receive(frame);
        EXPECT_EQ(device.takeIds(), each.ids) << each.name;
    }
}

// A disturbance is put into the transfer of a voice after its second frame, and the name tells
// whether the voice still arrived. A message for another device ends the transfer, so the blocks
// after it find none open. A dump with a wrong checksum is only left out.
TEST(BulkMessages, GoOnAfterAChecksumErrorAndEndAfterOthers)
{
    BulkDevice device(Voice);
    systemOf(device).setValue(0, CMA::SystemParam8::kDeviceNumber, false);
    auto frames = device.request(DeviceAddress::kEditedVoiceHeader);
    // The data lies between the header and the last two bytes, which are the checksum and 0xF7.
    Frame common(frames[1].begin() + DumpHeaderSize, frames[1].end() - 2);
    // Eight characters include the final zero, so nothing of a longer old name is left behind it.
    std::copy_n("Arrived", 8, common.begin());
    frames[1] = BulkDevice::makeDump({0x40, 0, 0}, common);
    const auto receivedName = [&](const Frame& disturbance) {
        for (std::size_t i = 0; i < frames.size(); ++i) {
            device.receive(frames[i]);
            // The disturbance comes after the block with the name, so that this block itself has
            // been received in both runs.
            if (i == 1)
                device.receive(disturbance);
        }
        return std::string(device.assistant.getVoiceModel(0).common.name.getString());
    };
    // This is a damaged copy; the intact frame 5 still comes later in the loop.
    Frame broken = frames[5];
    broken[20] ^= 1;
    // The run that has to fail comes first, because the other one leaves "Arrived" in the model.
    EXPECT_NE(receivedName({0xF0, 0x43, 0x15, 0x7F, 0x03, 0, 0, 0, 0xF7}), "Arrived");
    EXPECT_EQ(receivedName(broken), "Arrived");
}

// The same dump comes in by three ports: from the editor it gets no answer, from the device an
// acknowledgement, and from the through port it is passed on unchanged to the device.
TEST(BulkMessages, AreAcknowledgedOrPassedOnAsTheirPortAsks)
{
    BulkDevice device(Voice);
    const Frame system = device.request({0x00, 0x05, 0}).at(0);
    systemOf(device).setValue(16, CMA::SystemParam8::kDeviceNumber, false);
    device.receive(system, DevicePort_Editor);
    EXPECT_TRUE(device.takeAnswers().empty());
    device.receive(system, DevicePort_Device);
    // The setting 16 stands for all devices and does not fit into the low half of a byte, so the
    // answer has number 0: 0x60.
    EXPECT_EQ(device.takeAnswers(), (std::vector<Frame>{{0xF0, 0x43, 0x60, 0x02, 0xF7}}));
    device.receive(system, DevicePort_Through);
    EXPECT_EQ(device.takeAnswers(), std::vector<Frame>{system});
    EXPECT_EQ(device.bridge.lastPort, DevicePort_Device);
    // A request from the through port is neither answered nor passed on.
    device.receive({0xF0, 0x43, 0x20, 0x7F, 0x03, 0, 0, 0, 0xF7}, DevicePort_Through);
    EXPECT_TRUE(device.takeAnswers().empty());
}

// No bridge has been set here, so the dump isn't carried out. The result is still
// BulkMsg_BulkDump, because it names the kind of message and not its success.
TEST(BulkMessages, AreRefusedUntilThereIsABridge)
{
    AssistantDevice device(Voice);
    std::vector<CMA::JobReceiver*> jobs;
    BulkDumpAssistant bulk(&device.manager, jobs, &device.tools, device.assistant.getWork());
    const Frame dump = BulkDevice::makeDump(DeviceAddress::kEditedVoiceHeader);
    EXPECT_EQ(bulk.receiveBulkDump(dump.data(), dump.size(), DevicePort_Job), BulkMsg_BulkDump);
}

// Asks the table for one address after another and checks which it takes. 0x0E opens a transfer
// and 0x0F closes it, and the blocks of a voice are taken only in between. Each step depends on
// those before it in the same row.
TEST(BulkTable, OpensAndClosesTransfers)
{
    AssistantDevice device(Multi);
    // These banks decide what the headers 0x30 with low 5 and 6 stand for: part 5 plays a drum
    // voice, part 6 a mixing voice.
    device.assistant.getMultiModel().parts[5].voice.setValue(0x3F, CMA::PartVoice::kBankSelectMsb, false);
    device.assistant.getMultiModel().parts[5].voice.setValue(0x20, CMA::PartVoice::kBankSelectLsb, false);
    device.assistant.getMultiModel().parts[6].voice.setValue(0x3F, CMA::PartVoice::kBankSelectMsb, false);
    device.assistant.getMultiModel().parts[6].voice.setValue(0x3C, CMA::PartVoice::kBankSelectLsb, false);
    ExecuterState state{device.tools, nullptr};
    const BulkExecuterCreator executers(state, *device.assistant.getWork());
    struct Step {
        Address address;
        bool isTaken;
    };
    // An address that no block has leaves the transfer open, but a known one that doesn't belong
    // to it ends the transfer. A system block such as {0x00, 0, 0} is taken and ends it all the
    // same. A mixing voice may be of either kind until its first block decides: after 0x46 the
    // table refuses 0x41.
    const struct {
        const char* rule;
        std::vector<Step> steps;
    } cases[] = {
        {"no footer without its header", {{{0x0F, 0x0F, 0}, false}, {{0x0F, 0, 0}, false}}},
        {"no blocks without a header", {{{0x40, 0, 0}, false}, {{0x36, 0, 0}, false}}},
        {"a footer ends it", {{{0x0E, 0x0F, 0}, true}, {{0x0F, 0x0F, 0}, true}, {{0x0F, 0x0F, 0}, false}}},
        {"a wrong footer, too", {{{0x0E, 0x0F, 0}, true}, {{0x0F, 0x5F, 0}, false}, {{0x41, 3, 0}, false}}},
        {"an unknown block is left out", {{{0x0E, 0x0F, 0}, true}, {{0x41, 9, 0}, false}, {{0x41, 3, 0}, true}}},
        {"a foreign one ends it", {{{0x0E, 0x2F, 0}, true}, {{0x41, 3, 0}, false}, {{0x47, 72, 0}, false}}},
        {"a single one, too", {{{0x0E, 0x5F, 0}, true}, {{0x00, 0, 0}, true}, {{0x37, 15, 0}, false}}},
        {"a part plays a drum voice", {{{0x0E, 0x30, 5}, true}, {{0x47, 0, 0}, true}, {{0x40, 0, 0}, false}}},
        {"a mixing voice is a normal one", {{{0x0E, 0x31, 15}, true}, {{0x42, 7, 0}, true}, {{0x0F, 0x31, 15}, true}}},
        {"or a drum voice", {{{0x0E, 0x31, 15}, true}, {{0x46, 0, 0}, true}, {{0x0F, 0x31, 15}, true}}},
        {"and so it is in a part", {{{0x0E, 0x30, 6}, true}, {{0x46, 0, 0}, true}, {{0x47, 72, 0}, true}}},
        {"but not both", {{{0x0E, 0x30, 6}, true}, {{0x46, 0, 0}, true}, {{0x41, 0, 0}, false}}},
        {"banks have ends", {{{0x0E, 0x28, 32}, false}, {{0x0C, 0x28, 31}, true}, {{0x71, 0x22, 0}, false}}},
    };
    for (const auto& each : cases) {
        // A new table for each row starts without an open transfer.
        BulkTable table(executers, device.tools);
        for (const Step& step : each.steps)
            EXPECT_EQ(table.getBulkBlockForBulkDump(step.address).has_value(), step.isTaken)
                << each.rule << ": " << int(step.address.high) << " " << int(step.address.mid);
    }

    BulkTable table(executers, device.tools);
    EXPECT_TRUE(table.getBulkBlockForBulkDump({0x0E, 0x30, 5}));
    // The bank changes between header and footer, so the table has to look at the part again when
    // the footer comes.
    device.assistant.getMultiModel().parts[5].voice.setValue(0x00, CMA::PartVoice::kBankSelectLsb, false);
    EXPECT_FALSE(table.getBulkBlockForBulkDump({0x0F, 0x30, 5})) << "the part plays another voice now";
}

// Compares only the high and mid parts of the addresses. The order is not that of the numbers, as
// 0x30 comes before 7.
TEST(BulkTable, SendsTheBlocksOfAVoiceInTheDevicesOrder)
{
    BulkDevice device(Voice);
    std::vector<std::pair<int, int>> order;
    for (const Frame& frame : device.request(DeviceAddress::kEditedVoiceHeader))
        order.emplace_back(frame[7], frame[8]);
    std::vector<std::pair<int, int>> expected{{0x0E, 0x0F}, {0x40, 0}, {0x40, 1},    {0x40, 2}, {0x40, 3},
                                              {0x40, 4},    {0x40, 6}, {0x40, 0x30}, {0x40, 7}};
    // The two blocks of an element stay together: 0x41 and 0x42 of element 0, then those of
    // element 1. With nine frames before them and the footer, this makes 26.
    for (int element = 0; element < 8; ++element)
        expected.insert(expected.end(), {{0x41, element}, {0x42, element}});
    expected.emplace_back(0x0F, 0x0F);
    EXPECT_EQ(order, expected);
}

// Starts the job for each kind of sound and looks at the first frame sent, the header, whose mid
// address tells which kind it is.
TEST(BulkJobs, SendWhatIsBeingEdited)
{
    const struct {
        StmcSrv::StateType state;
        unsigned char voiceType;
        CMA::JobEvent event;
        unsigned char target;
    } cases[] = {
        {Voice, 0, CMA::EvtTyp_JobNormalVoiceBulk, 0x0F},
        {Voice, 1, CMA::EvtTyp_JobDrumVoiceBulk, 0x2F},
        {Multi, 0, CMA::EvtTyp_JobMixBulk, 0x5F},
    };
    for (const auto& each : cases) {
        BulkDevice device(each.state);
        device.assistant.getVoiceModel(0).initialize(each.voiceType);
        // With Receive Bulk off the assistant would refuse the request, so the job has to turn it
        // on for a moment. The last check of the loop sees that it is off again.
        systemOf(device).setValue(0, CMA::SystemParam8::kReceiveBulk, false);
        systemOf(device).setValue(3, CMA::SystemParam8::kDeviceNumber, false);
        // This value stays if no job in the list has the event, and then the check below fails.
        CMA::JOB::Result result = CMA::JOB::NotHandled;
        for (CMA::JobReceiver* job : device.jobs)
            if (job->eventType() == each.event)
                result = job->receiveEvent(each.event, nullptr, nullptr);
        EXPECT_EQ(result, CMA::JOB::Success);
        const auto sent = device.takeAnswers();
        ASSERT_FALSE(sent.empty());
        EXPECT_EQ(sent[0][2], 3);
        EXPECT_EQ(sent[0][8], each.target);
        EXPECT_EQ(systemOf(device).getValue(CMA::SystemParam8::kReceiveBulk), 0);
    }
}

// First the job is refused because the device number is off, which shows message 15 and starts
// nothing. Then a run is driven by hand with bdaLoop() until the flag in the model goes back to 0.
TEST(BulkJobs, SendEverythingStepByStep)
{
    BulkDevice device(Voice);
    const auto& utility = device.assistant.getAdditionalModel().utility.param8;
    const auto isRunning = [&] { return utility.getValue(CMA::AdditionalUtilityParam8::kAllBulkTransmission) == 1; };
    CMA::JobReceiver& job = *device.jobs.back();
    systemOf(device).setValue(17, CMA::SystemParam8::kDeviceNumber, false);
    EXPECT_EQ(job.receiveEvent(CMA::EvtTyp_JobAllBulk, nullptr, nullptr), CMA::JOB::Failure);
    EXPECT_EQ(device.takeIds(), Ids{15});
    EXPECT_FALSE(isRunning());

    systemOf(device).setValue(0, CMA::SystemParam8::kDeviceNumber, false);
    // Without a run the loop sends nothing, even when the device number is valid.
    device.bulk.bdaLoop();
    EXPECT_TRUE(device.takeAnswers().empty());
    EXPECT_EQ(job.receiveEvent(CMA::EvtTyp_JobAllBulk, nullptr, nullptr), CMA::JOB::Success);
    unsigned steps = 0;
    Frame first, last;
    for (; isRunning(); ++steps) {
        device.bulk.bdaLoop();
        const auto sent = device.takeAnswers();
        // A step may send nothing, so the last frame is kept from the latest step that did.
        if (!sent.empty())
            last = sent.back();
        if (steps == 0)
            first = last;
    }
    // One step for each address: 384 + 32 + 2048 + 128 for the sounds, 1 for the settings, 15 for
    // the favourites and 1 for the end block.
    EXPECT_EQ(steps, 2609u);
    EXPECT_EQ(first, BulkDevice::makeDump({0x0C, 0x0A, 0}, {0, 0, 0, 0}));
    EXPECT_EQ(last, BulkDevice::makeDump({0x11, 0x01, 0}));
}
