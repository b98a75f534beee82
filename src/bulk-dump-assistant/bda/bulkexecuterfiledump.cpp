/*
 * Turns stored contents into file dump messages and stores those that come in. A request reads the
 * file and name of one content and codes them into a single message. Received dumps only collect
 * in m_received until an end block arrives, which writes them in order of arrival. If the end
 * block closes a whole memory, mixing voices that did not come with it are removed before the
 * writing starts.
 */
#include "bulk-dump-assistant/bda/bulkexecuterfiledump.h"

#include <algorithm>
#include <utility>

#include "bulk-dump-assistant/bda/sevenbit.h"
#include "content_service/work.h"
#include "include/device_address_names.h"

// The data of a file dump are the length of the coded name (14 bits), the coded name, the length of the coded content,
// and the coded content. If the content is empty, the device has none.
namespace BDA {

namespace {

constexpr unsigned multiSum = 128;
constexpr unsigned mixingVoicesPerMulti = 16;

// File_End is not among these, so setBulkDumpMessage must handle it before it asks here.
bool isReceivable(BlockType type)
{
    return type == File_UserVoice || type == File_UserDrumVoice || type == File_MixingVoice || type == File_MultiVoice
           || type == File_Multi || type == File_System;
}

// Both ranges include their ends. The first holds sixteen numbers, the second 32768.
bool isMixingVoiceContent(ContSrv::_ContType type, unsigned number)
{
    return type == ContSrv::ContType_Voice
           && ((number >= 0x3F3C00 && number <= 0x3F3C0F) || (number >= 0x3F8000 && number <= 0x3FFFFF));
}

// The length goes out as two groups of seven bits, the higher first: 300 bytes give 2 and 44.
// Fourteen bits reach up to 16383, so a longer field would lose the top of its length.
void appendField(Frame& data, ConstBytes field)
{
    data.push_back(field.size() >> 7 & 0x7F);
    data.push_back(field.size() & 0x7F);
    data.insert(data.end(), field.begin(), field.end());
}

// Takes a field from the front of the data. Nothing if the data end too early.
std::optional<ConstBytes> takeField(ConstBytes& data)
{
    if (data.size() < 2)
        return std::nullopt;
    // The reverse of appendField: 2 and 44 give 2 * 128 + 44 = 300.
    const std::size_t length = data[0] * 128 + data[1];
    if (data.size() < 2 + length)
        return std::nullopt;
    const ConstBytes field = data.subspan(2, length);
    // The data move on only after a complete field, so the next call starts at the next length. On
    // failure they stay unchanged.
    data = data.subspan(2 + length);
    return field;
}

ConstBytes bytesOf(const std::string& text)
{
    return {reinterpret_cast<const unsigned char*>(text.data()), text.size()};
}

} // namespace

// Each step runs only if the one before it gave a value, so one damaged field makes the whole
// result empty. Bytes after the second field are ignored.
std::optional<ContentOfFileDump> getContentOfFileDump(ConstBytes data)
{
    const auto codedName = takeField(data);
    const auto codedContents = codedName ? takeField(data) : std::nullopt;
    const auto name = codedContents ? decode(*codedName) : std::nullopt;
    const auto contents = name ? decode(*codedContents) : std::nullopt;
    if (!contents)
        return std::nullopt;
    return ContentOfFileDump{{name->begin(), name->end()}, *contents};
}

Frame getDataOfFileDump(const ContentOfFileDump& content)
{
    // Four zero bytes are two fields of length zero. The name is dropped here, since an absent
    // content has none to keep.
    if (content.data.empty())
        return Frame(4);
    Frame data;
    appendField(data, encode(bytesOf(content.name)));
    appendField(data, encode(content.data));
    return data;
}

// All types but these two count as voices, also File_MultiVoice, whose voices belong to a multi.
ContSrv::_ContType BulkExecuterFileDump::getContentsType() const
{
    return getBlockType() == File_Multi    ? ContSrv::ContType_Multi
           : getBlockType() == File_System ? ContSrv::ContType_System
                                           : ContSrv::ContType_Voice;
}

// What the address means depends on the type. For a multi's voice, the low byte is the multi and
// the index is the part. For a bank voice, the index is the bank and the low byte the program.
unsigned BulkExecuterFileDump::getContentsNumber() const
{
    const unsigned char low = getAddress().low;
    switch (getBlockType()) {
    case File_MultiVoice:
        return m_work.getMixingVoiceNumber(ContSrv::ContType_Multi, low, getIndex());
    case File_Multi:
        return low;
    case File_System:
        return 0;
    default:
        return CMA::JobTools::getVoiceContentNumber(getIndex(), low);
    }
}

// A failure is only logged here. Callers see it as an empty path, if the service has filled in
// nothing.
std::string BulkExecuterFileDump::getPath(ContSrv::_ContType type, unsigned number)
{
    std::string path;
    const auto result = m_work.getDataFilePath(type, number, path);
    if (result != ContSrv::ContSrvResult_Success)
        here().dumpError("error : contentsWork->getDataFilePath() ! [ ContSrvResult = %d ]\n", result);
    return path;
}

// The data are read first because the header needs their size. An end block skips the reading and
// goes out with a header and footer around no data.
BDAErr BulkExecuterFileDump::getBulkDumpMessageImplement(Frame& frame)
{
    Frame data;
    if (getBlockType() != File_End) {
        const BDAErr result = readFileDump(data);
        if (isFailure(result)) {
            here().dumpError("Read File Dump Error !!!\n");
            return result;
        }
    }
    const BDAErr result = appendMessageHeader(frame, data.size());
    if (isFailure(result))
        return result;
    frame.insert(frame.end(), data.begin(), data.end());
    appendMessageFooter(frame);
    return BDAErr_FileDumpStored;
}

BDAErr BulkExecuterFileDump::readFileDump(Frame& data)
{
    const auto type = getContentsType();
    const unsigned number = getContentsNumber();
    const std::string path = getPath(type, number);
    if (path.empty())
        return BDAErr_Error;
    std::string name;
    // System content is sent without a name, so its name field has length zero.
    if (type != ContSrv::ContType_System) {
        const auto result = m_work.getContentName(type, number, name);
        if (result != ContSrv::ContSrvResult_Success && result != ContSrv::ContSrvResult_Empty) {
            here().dumpError("error : contentsWork->getContentName() ! [ ContSrvResult = %d ]\n", result);
            return BDAErr_Error;
        }
    }
    // A file that can't be opened is not a failure. The answer then says that there is no content,
    // and a receiver removes its own.
    ContSrv::DataFile* file = m_work.openDataFile(path, ContSrv::OpenMode_Read);
    if (!file) {
        UDebug::dumpDummy(" none data file. byte count only!!!\n");
        data = getDataOfFileDump({});
        return BDAErr_OK;
    }
    // The file is closed before the null check, so that it is closed on both paths. The contents
    // have their own owner and are used after the closing.
    const std::unique_ptr<ContSrv::Data> contents(file->openData());
    m_work.closeDataFile(file);
    if (!contents) {
        here().dumpError("error : contentsDataFile->openData(). data is null !\n");
        return BDAErr_Error;
    }
    const unsigned char* payload = contents->getPayload();
    data = getDataOfFileDump({name, Frame(payload, payload + contents->getSize())});
    // The size is checked after coding, since the coded fields are what travels. Both lengths are
    // within this total, so data that pass also have lengths that fit in fourteen bits.
    if (data.size() <= MaxDataSize)
        return BDAErr_OK;
    here().dumpError("error: file dump data is over flow ! [ size = 0x%02zx, max = 0x3FFF ]\n", data.size());
    return BDAErr_Error;
}

// Stores nothing by itself except at an end block. A caller that gets BDAErr_FileDumpStored knows
// only that the dump is waiting; errors in its content show up when the end block writes it.
BDAErr BulkExecuterFileDump::setBulkDumpMessage(ConstBytes data)
{
    if (data.size() > MaxDataSize) {
        here().dumpError("File Dump over length !!!!\n");
        return BDAErr_Error;
    }
    if (getBlockType() == File_End) {
        // Only the end of a whole memory may remove other voices; the end of a smaller dump leaves
        // them alone. The removal comes before the writing, and the results of both are joined, so
        // a failed removal does not stop the writing.
        const BDAErr removed = getAddress() == DeviceAddress::kMemoryEnd ? removeOtherMixingVoices() : BDAErr_OK;
        return BDAErr_FileDumpDone | removed | writeFileDumps();
    }
    if (!isReceivable(getBlockType())) {
        // A type that can't be received also discards all dumps that are waiting, so the next end
        // block writes only what came after it.
        m_received.clear();
        return BDAErr_Error;
    }
    const auto type = getContentsType();
    const unsigned number = getContentsNumber();
    // Paths left by an earlier dump that never reached its end would otherwise protect old voices
    // from removal.
    if (getAddress() == DeviceAddress::kUserVoiceFiles[0])
        m_broughtMixingVoices.clear(); // the first dump of a whole memory
    // The path is kept rather than the number, because removeOtherMixingVoices compares paths.
    if (isMixingVoiceContent(type, number))
        m_broughtMixingVoices.insert(getPath(type, number));
    // A content that comes twice keeps its first place in the order but takes the later data, so
    // it is written once.
    const auto same = std::ranges::find_if(
        m_received, [&](const FileDumpBuffer& dump) { return dump.number == number && dump.type == type; });
    if (same == m_received.end())
        m_received.push_back({type, number, Frame(data.begin(), data.end())});
    else
        same->data.assign(data.begin(), data.end());
    return BDAErr_FileDumpStored;
}

// Goes through all 128 * 16 = 2048 places. An error is remembered but does not end the loop, so
// one stuck voice does not keep the others.
BDAErr BulkExecuterFileDump::removeOtherMixingVoices()
{
    BDAErr result = BDAErr_OK;
    for (unsigned multi = 0; multi < multiSum; ++multi) {
        for (unsigned part = 0; part < mixingVoicesPerMulti; ++part) {
            const unsigned voice = m_work.getMixingVoiceNumber(ContSrv::ContType_Multi, multi, part);
            if (m_broughtMixingVoices.contains(getPath(ContSrv::ContType_Voice, voice)))
                continue;
            const auto removed = m_work.removeMixingVoice(ContSrv::ContType_Multi, multi, voice);
            // A place that has no mixing voice needs no removal and is not an error.
            if (removed != ContSrv::ContSrvResult_Success && removed != ContSrv::ContSrvResult_NothingThere) {
                here().dumpError("error: failed to remove mixing voices ! [ ContSrvResult = %d ]\n", removed);
                result = BDAErr_Error;
            }
        }
    }
    m_broughtMixingVoices.clear();
    return result;
}

BDAErr BulkExecuterFileDump::writeFileDumps()
{
    // The list is emptied before anything can fail, so an early return does not leave old dumps
    // for the next end block.
    const auto dumps = std::exchange(m_received, {});
    MixingVoices mixingVoices;
    // Counted once, after any removal. From here on, writeFileDump and removeContent keep the
    // count current themselves.
    const auto counted = m_work.getMixingVoiceSumSync(mixingVoices.used, mixingVoices.maximum);
    if (counted != ContSrv::ContSrvResult_Success) {
        here().dumpError("error : contentsWork->getMixingVoiceSumSync() ! [ ContSrvResult = %d ]\n", counted);
        return BDAErr_Error;
    }
    BDAErr result = BDAErr_OK;
    m_work.postponeConfig();
    for (std::size_t i = 0; i < dumps.size(); ++i) {
        // One bad dump does not stop the rest; its error stays in the joined result.
        result |= writeFileDump(dumps[i], mixingVoices);
        // The configuration is requested once for each run of equal types. Voice, voice, multi
        // gives two requests, after the second and the third dump; voice, multi, voice gives
        // three.
        if (i + 1 < dumps.size() && dumps[i + 1].type == dumps[i].type)
            continue;
        const auto written = m_work.requestOverWriteConfig(dumps[i].type);
        if (written != ContSrv::ContSrvResult_Success) {
            here().dumpError("error : contentsWork->requestOverWriteConfig() ! [ ContSrvResult = %d ]\n", written);
            result |= BDAErr_Error;
        }
    }
    if (m_work.sync() != ContSrv::ContSrvResult_Success)
        result |= BDAErr_Error;
    return result;
}

// Finds everything that can be wrong with the dump before it stores the content, which replaces the old one.
BDAErr BulkExecuterFileDump::writeFileDump(const FileDumpBuffer& dump, MixingVoices& mixingVoices)
{
    ConstBytes rest = dump.data;
    const auto codedName = takeField(rest);
    const auto codedContents = codedName ? takeField(rest) : std::nullopt;
    if (!codedContents) {
        here().dumpError("error : file dump length error !\n");
        return BDAErr_Error;
    }
    // Tested before decoding: empty contents mean removal, and the name doesn't matter then.
    if (codedContents->empty())
        return removeContent(dump, mixingVoices);
    const auto name = decode(*codedName);
    const auto contents = decode(*codedContents);
    if (!name || !contents) {
        here().dumpError("error : decode error !\n");
        return BDAErr_Error;
    }

    std::string oldName;
    // Only a place that is still empty needs a free mixing voice. Replacing an existing one works
    // even when used equals maximum.
    const bool addsMixingVoice =
        isMixingVoiceContent(dump.type, dump.number)
        && m_work.getContentName(dump.type, dump.number, oldName) == ContSrv::ContSrvResult_Empty;
    if (addsMixingVoice && mixingVoices.used >= mixingVoices.maximum) {
        here().dumpError("error: over num of mixing voices [ num of mixvoice = %u ] !\n", mixingVoices.used);
        return BDAErr_MixingVoiceFull;
    }
    auto data = std::make_unique<ContSrv::Data>(contents->size());
    data->write(contents->data(), contents->size());
    const auto stored = tools().storeContent(dump.type, dump.number, std::move(data));
    if (stored != CMA::JOB::Success) {
        here().dumpError("error : contentsWork->openDataFile() ! [ CMA::JOB::Result = %d ]\n", stored);
        return BDAErr_Error;
    }
    // Adds one or nothing, and only after the storing has succeeded, so a failed dump does not use
    // up a place.
    mixingVoices.used += addsMixingVoice;
    // An empty name is not set, so the service's name is left as it is.
    if (name->empty())
        return BDAErr_OK;
    const auto named = m_work.setContentName(dump.type, dump.number, std::string(name->begin(), name->end()), false);
    if (named == ContSrv::ContSrvResult_Success || named == ContSrv::ContSrvResult_NothingThere)
        return BDAErr_OK;
    here().dumpError("error : contentsWork->setContentName() ! ret = [%d]\n", named);
    return BDAErr_Error;
}

BDAErr BulkExecuterFileDump::removeContent(const FileDumpBuffer& dump, MixingVoices& mixingVoices)
{
    const auto removed = m_work.removeContent(dump.type, dump.number);
    if (removed == ContSrv::ContSrvResult_Success) {
        UDebug::dumpDummy("file dump includes non data. removes content.\n");
        // The count is unsigned, so going below zero would wrap to a huge number and make every
        // new mixing voice look like one too many.
        if (isMixingVoiceContent(dump.type, dump.number) && mixingVoices.used > 0)
            --mixingVoices.used;
        return BDAErr_OK;
    }
    // The content was already absent, which is what the dump asked for. The count stays, since
    // nothing was freed.
    if (removed == ContSrv::ContSrvResult_NothingThere)
        return BDAErr_OK;
    here().dumpError("error : contentsWork->removeContent() ! [ ContSrvResult = %d ]\n", removed);
    return BDAErr_Error;
}

} // namespace BDA
