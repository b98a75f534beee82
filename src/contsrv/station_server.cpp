/*
 * Implements the parts of the content server that belong to this device: it opens the device
 * files, reads through the wave image on request, converts contents and runs small system tasks.
 * Conversions go to the ContentConverter, chosen by the type of the content, and leave the target
 * at its start. File names pass through CordaType::toStoredType first, so that special voice types
 * reach the base class as stored types. The device files stay open from the constructor to the
 * destructor.
 */
#include "contsrv/station_server.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <limits>
#include <string_view>

#include <fcntl.h>
#include <unistd.h>

#include "content_service/file.h"
#include "contsrv/conversion/content_converter.h"
#include "contsrv/project_files/voice_types.h"
#include "contsrv/samples/generic_wave_save_loader.h"
#include "contsrv/shares/samba_browser.h"
#include "contsrv/shares/shell_command.h"
#include "system_service/debug.h"

namespace ContSrv {

namespace {

constexpr CMA::SystemModelSpec systemSpecification = {.audioInputPartSum = 1, .microTuningSum = 1, .quickSetupSum = 3};
// Only printed as the total and the free size; nothing of this size is allocated.
constexpr unsigned int waveMemorySize = 0x40000000;

// Opens a device so that programs which the server starts don't inherit it.
int openDevice(const char* path)
{
    const int device = open(path, O_RDWR | O_CLOEXEC);
    if (device < 0)
        UDebug::dumpError("open error %s\n", path);
    return device;
}

void closeDevice(int device)
{
    // A device that couldn't be opened has a negative number and must not be closed.
    if (device >= 0)
        close(device);
}

unsigned int toNumber(std::string_view digits)
{
    // The copy gives strtoull the closing null that a string_view lacks. Numbers that are too
    // large end at the limit instead of wrapping: "5000000000" gives 4294967295, not 705032704.
    const auto number = std::strtoull(std::string(digits).c_str(), nullptr, 10);
    return static_cast<unsigned int>(std::min<unsigned long long>(number, std::numeric_limits<unsigned int>::max()));
}

} // namespace

StationServer::StationServer(EvtSrv::EventPortManager* manager, unsigned int multiSum, unsigned int mixingVoiceLimit,
                             unsigned int number3, unsigned int number4, unsigned int number5, unsigned int number6,
                             unsigned int number7, const char* presetDirectory, const char* userDirectory,
                             bool startLocal, bool loadWaveImage)
    : Server(manager, multiSum, mixingVoiceLimit, number3, number4, number5, number6, number7, presetDirectory,
             userDirectory, startLocal),
      m_converter(std::make_unique<ContentConverter>(manager, systemSpecification)),
      m_shareBrowser(std::make_unique<SambaBrowser>()), m_waveSaveLoader(std::make_unique<GenericWaveSaveLoader>(this)),
      m_waveMemoryDevice(openDevice("/dev/wmd")), m_networkControlDevice(openDevice("/dev/nbus/control"))
{
    if (loadWaveImage)
        readWaveImage();
}

StationServer::~StationServer()
{
    closeDevice(m_waveMemoryDevice);
    closeDevice(m_networkControlDevice);
}

void StationServer::readWaveImage()
{
    std::string path;
    if (getPresetDirectory(path) != ContSrvResult_Success)
        return;
    // The name is appended without a separator, so the preset directory has to end with one.
    File image((path + "corda_lq.bin").c_str(), OpenMode_Read);
    const int size = image.getSize();
    if (size <= 0 || image.seek(0) != ContSrvResult_Success)
        return;

    UDebug::dumpDummy("all = %08X, free = %08X, size = %08X, waveId = %08X\n", waveMemorySize, waveMemorySize, size,
                      size);
    std::printf("start to load wave image!!!\n");
    unsigned char bytes[1024];
    // Each block overwrites the one before, as the bytes are read but not kept. An image of 2500
    // bytes takes blocks of 1024, 1024 and 452.
    for (int offset = 0; offset < size;) {
        // The block size divides 0x100000, so the offset meets each full megabyte exactly, after
        // every 1024 blocks. Another block size could step over them and lose these messages.
        if (offset % 0x100000 == 0)
            std::printf("loaded %d[MB].\n", offset / 0x100000);
        const unsigned int count = std::min<unsigned int>(size - offset, sizeof(bytes));
        // A short read ends the loop early; the closing message is printed all the same.
        if (image.read(bytes, count) != count)
            break;
        offset += static_cast<int>(count);
    }
    std::printf("finish to load wave image!!!\n");
}

_ContSrvResult StationServer::createDataFilename(_ContType type, unsigned int number, std::string& name)
{
    // Has to map the type just as getContentNumberFromFilename does, or a name made here would not
    // lead back to its number.
    return Server::createDataFilename(CordaType::toStoredType(type), number, name);
}

unsigned int StationServer::getContentNumberFromFilename(_ContType type, const char* name)
{
    return Server::getContentNumberFromFilename(CordaType::toStoredType(type), name);
}

_ContSrvResult StationServer::convertContent(_ContType type, Data* source, Data* target)
{
    const _ContSrvResult result = convertByType(type, source, target);
    // Done after a failure too, so the caller finds the target at its start in either case.
    target->seekPayload(0);
    return result;
}

_ContSrvResult StationServer::convertByType(_ContType type, Data* source, Data* target)
{
    // As an int, the type can be compared with the values of both _ContType and CordaType in one
    // switch.
    switch (static_cast<int>(type)) {
    case CordaType::DrumVoice:
        return m_converter->convertDrumVoice(source, target);
    case ContType_Voice:
    case CordaType::MixingVoice:
        return m_converter->convertNormalVoice(source, target);
    case CordaType::PatternSampleVoice:
    case CordaType::SongSampleVoice:
        return m_converter->convertSampleVoice(source, target);
    case ContType_Multi:
    case ContType_PatternMixing:
    case ContType_SongMixing:
        return m_converter->convertMixing(source, target);
    case ContType_Performance:
        return m_converter->convertPerformance(source, target);
    case ContType_Arpeggio:
        return m_converter->convertArpeggio(source, target);
    case ContType_Pattern:
        return m_converter->convertPattern(source, target);
    case ContType_Song:
        return m_converter->convertSong(source, target);
    case ContType_System:
        return m_converter->convertSystemSetup(source, target);
    case ContType_Master:
    // Success with an untouched target: the caller has to see from the empty target that there is
    // nothing to store.
    case ContType_PatternChain:
        return ContSrvResult_Success; // this device has no such contents
    // Song chains are taken over byte by byte, and writing fewer bytes than the source has counts
    // as an error.
    case ContType_SongChain:
        return target->write(source->getPayload(), source->getSize()) == source->getSize() ? ContSrvResult_Success
                                                                                           : ContSrvResult_WriteError;
    default:
        return ContSrvResult_NothingThere;
    }
}

_ContSrvResult StationServer::convertContentAlternateSystem(_ContType type, Data* source, Data* target)
{
    if (type != ContType_System)
        return convertContent(type, source, target);
    const _ContSrvResult result = m_converter->convertAlternateSystemSetup(source, target);
    // This way doesn't pass through convertContent, so it has to set the target back itself.
    target->seekPayload(0);
    return result;
}

_ContSrvResult StationServer::convertWaveform(Data* source, WaveformData* target)
{
    return m_converter->convertKeybanks(source, target);
}

_ContSrvResult StationServer::remapVoiceWaveforms(Data* voice, const std::map<unsigned int, unsigned int>& numbers)
{
    // Without numbers to exchange, the voice stays untouched and the converter isn't called.
    return numbers.empty() ? ContSrvResult_Success : m_converter->remapVoiceWaveforms(voice, numbers);
}

_ContSrvResult StationServer::renameVoice(Data* voice, const char* name)
{
    return name ? m_converter->renameVoice(voice, name) : ContSrvResult_NothingThere;
}

bool StationServer::usesUserVoice(Data* converted)
{
    return m_converter->usesUserVoice(converted);
}

_ContSrvResult StationServer::restartUsbDriver()
{
    // Nothing is captured, so the script's messages go to this program's own channels. The result
    // doesn't depend on the script's exit status.
    ShellCommand({"/usr/bin/drevan/restart_usbdrv.sh"}).execute(false, false);
    return ContSrvResult_Success;
}

int StationServer::parseKeyNumbers(const std::string& text, const char* key, unsigned int& first, unsigned int& second)
{
    const auto keyStart = text.find(key);
    if (keyStart == std::string::npos)
        return 0;
    std::string_view line(text);
    // If the last line has no line break, the length becomes huge and substr cuts it to what is
    // there.
    line = line.substr(keyStart, line.find('\n', keyStart) - keyStart);

    constexpr char digits[] = "0123456789";
    // The search for numbers starts at the first blank behind the key, so digits that directly
    // follow the key don't count: with the key "Pad", "Pad12 3 4" gives 3 and 4.
    const auto blank = line.find(' ', std::string_view(key).size());
    const auto firstStart = line.find_first_of(digits, blank);
    const auto firstEnd = line.find_first_not_of(digits, firstStart);
    // With the key "range:", the line "range: 10-250" has its blank at 6, the first number from 7
    // to 9 and the second from 10 on. Whatever isn't a digit separates them.
    const auto secondStart = line.find_first_of(digits, firstEnd);
    // One check is enough: if the blank or the first number is missing, npos passes through all
    // the later searches. first and second are then left as they were.
    if (secondStart == std::string_view::npos)
        return 0;
    first = toNumber(line.substr(firstStart, firstEnd - firstStart));
    second = toNumber(line.substr(secondStart, line.find_first_not_of(digits, secondStart) - secondStart));
    return 1;
}

} // namespace ContSrv
