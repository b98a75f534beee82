#include "console/assistants/voice_file.h"

#include <algorithm>

#include <QIODevice>

#include "console/assistants/p9d_conversion.h"
#include "content_service/server.h"
#include "contsrv/project_files/corda_project_file.h"
#include "utilities/document.h"

using namespace ContSrv;
using NS_Utilities::damagedDocument;

namespace {

struct Ending {
    QLatin1StringView capitals;
    QLatin1StringView smallLetters;
    VoiceFileKind kind;
};
constexpr Ending endings[] = {
    {QLatin1StringView(".K0D"), QLatin1StringView(".k0d"), VoiceFileKind::KeyboardDocument},
    {QLatin1StringView(".K1D"), QLatin1StringView(".k1d"), VoiceFileKind::OwnDocument},
    {QLatin1StringView(".K0B"), QLatin1StringView(".k0b"), VoiceFileKind::KeyboardContents},
    {QLatin1StringView(".K0W"), QLatin1StringView(".k0w"), VoiceFileKind::KeyboardContents},
    {QLatin1StringView(".P7D"), QLatin1StringView(".p7d"), VoiceFileKind::Voices},
    {QLatin1StringView(".N4D"), QLatin1StringView(".n4d"), VoiceFileKind::MultiParts},
    {QLatin1StringView(".N2D"), QLatin1StringView(".n2d"), VoiceFileKind::MultiParts},
    {QLatin1StringView(".P9D"), QLatin1StringView(".p9d"), VoiceFileKind::UnitVoices},
    {QLatin1StringView(".N3D"), QLatin1StringView(".n3d"), VoiceFileKind::UnitMultiParts},
};

constexpr unsigned everyNumber = 0xFFFFFFFF;
constexpr unsigned lastOfFirstUserBank = 0x3F087F;
constexpr unsigned fromFirstToThirdBank = 0x200;

constexpr std::size_t olderMultiPartsSize = 524676;
constexpr std::size_t unitMultiPartsSize = 553550;

bool isOfPreviousSeries(VoiceFileKind kind)
{
    return kind >= VoiceFileKind::Voices;
}

// The file is cut behind a container's head, so that nothing else is looked at.
bool beginsAsContainer(std::span<const unsigned char> file, Server& server)
{
    constexpr std::size_t headSize = 128;
    Data head = dataOf(file.first(std::min(file.size(), headSize)));
    _ContSrvResult result;
    const CordaProjectFile container(&head, OpenMode_Read, &server, 1, result);
    return result == ContSrvResult_Success;
}

bool beginsAs(VoiceFileKind kind, std::span<const unsigned char> file, Server& server)
{
    switch (kind) {
    case VoiceFileKind::None:
        return false;
    case VoiceFileKind::Voices:
    case VoiceFileKind::MultiParts:
        return beginsAsContainer(file, server);
    case VoiceFileKind::UnitVoices:
    case VoiceFileKind::UnitMultiParts:
        return file.size() >= sizeof(p9dMark) && std::ranges::equal(file.first(sizeof(p9dMark)), p9dMark);
    default:
        return ProjectFile::announcedSize(file).has_value();
    }
}

// The data of an entry; null when the file doesn't hold them.
Data* readStoredData(ProjectFile& file, const ProjectFile::EntryElement& entry)
{
    const std::span<const unsigned char> bytes(file.getData()->getPayload(), file.getData()->getSize());
    if (entry.dataSize == 0 || entry.dataOffset > bytes.size() || entry.dataSize > bytes.size() - entry.dataOffset)
        return nullptr;
    return new Data(dataOf(bytes.subspan(entry.dataOffset, entry.dataSize)));
}

} // namespace

VoiceFileKind importFileKind(const QString& path)
{
    const auto* ending = std::ranges::find_if(endings, [&](const Ending& one) {
        return path.size() > one.capitals.size() && (path.endsWith(one.capitals) || path.endsWith(one.smallLetters));
    });
    return ending == std::end(endings) ? VoiceFileKind::None : ending->kind;
}

VoiceFileKind documentFileKind(int documentKind)
{
    constexpr VoiceFileKind kinds[] = {VoiceFileKind::OwnDocument, VoiceFileKind::KeyboardDocument,
                                       VoiceFileKind::MultiParts, VoiceFileKind::UnitMultiParts};
    return documentKind >= 0 && documentKind < int(std::size(kinds)) ? kinds[documentKind] : VoiceFileKind::None;
}

HRESULT readVoiceFile(QIODevice& device, VoiceFileKind kind, QByteArray& file)
{
    constexpr qint64 largestOfPreviousSeries = 1 << 24; // many times what their editors wrote
    const qint64 available = device.size() - device.pos();
    const QByteArray header = device.peek(ProjectFile::HeaderSize);
    if (header.count('\0') == header.size()) // a disk that was cut off while it wrote leaves such files
        return damagedDocument;
    if (isOfPreviousSeries(kind)) {
        file = device.read(std::min(available, largestOfPreviousSeries));
        return S_OK;
    }
    const auto size = ProjectFile::announcedSize(
        {reinterpret_cast<const unsigned char*>(header.data()), static_cast<std::size_t>(header.size())});
    if (!size)
        return E_FAIL;
    if (*size > available)
        return damagedDocument;
    file = device.read(*size);
    return S_OK;
}

VoiceFile::VoiceFile(VoiceFileKind kind, const ByteImage& file, Server& server) : m_server(server)
{
    if (beginsAs(kind, file, server))
        m_result = open(kind, file) ? S_OK : damagedDocument;
}

bool VoiceFile::open(VoiceFileKind kind, Bytes file)
{
    switch (kind) {
    case VoiceFileKind::Voices:
        return addContainer<CordaProjectFile>(file, everyNumber, 0);
    case VoiceFileKind::MultiParts:
        return (file.size() == multiPartsSize || file.size() == olderMultiPartsSize)
               && open(VoiceFileKind::Voices, file.first(p7dSize));
    case VoiceFileKind::UnitVoices: {
        const auto converted = convertP9DToP7D(file);
        return converted && addContainer<CordaProjectFile>(converted->front(), everyNumber, 0)
               && addContainer<CordaProjectFile>(converted->back(), lastOfFirstUserBank, fromFirstToThirdBank);
    }
    case VoiceFileKind::UnitMultiParts:
        return file.size() == unitMultiPartsSize && open(VoiceFileKind::UnitVoices, file.first(p9dSize));
    default:
        return addContainer<ProjectFile>(file, everyNumber, 0);
    }
}

template <class File> bool VoiceFile::addContainer(Bytes bytes, unsigned lastNumber, unsigned addedNumber)
{
    Container container{.bytes = std::unique_ptr<Data>(new Data(dataOf(bytes))), .file = nullptr};
    _ContSrvResult result;
    container.file = std::make_unique<File>(container.bytes.get(), OpenMode_Read, &m_server, 1, result);
    if (result != ContSrvResult_Success)
        return false;
    std::vector<ProjectFile::EntryElement> entries;
    container.file->getEntryList(entries, ContType_Voice, 0, lastNumber);
    for (ProjectFile::EntryElement& entry : entries) {
        const unsigned number = entry.contentNumber + addedNumber;
        m_voices.emplace(number, Voice{container.file.get(), std::move(entry)});
    }
    m_containers.push_back(std::move(container));
    return true;
}

ContentNames VoiceFile::getNames() const
{
    ContentNames names;
    for (const auto& [number, voice] : m_voices)
        names[number] = voice.entry.name;
    return names;
}

std::unique_ptr<Data> VoiceFile::readVoice(unsigned number)
{
    if (m_voices.count(number) != 1)
        return nullptr;
    const auto& [file, entry] = m_voices.find(number)->second;
    auto* oldFile = dynamic_cast<CordaProjectFile*>(file);
    std::unique_ptr<Data> voice(oldFile && entry.dataOffset == ProjectFile::NoStoredData
                                    ? oldFile->makeSampleVoiceData(entry)
                                    : readStoredData(*file, entry));
    if (!voice || !oldFile)
        return voice;
    auto converted = std::make_unique<Data>();
    const _ContType type = CordaProjectFile::getVoiceType(entry.contentNumber);
    const bool isConverted = m_server.convertContent(type, voice.get(), converted.get()) == ContSrvResult_Success;
    return isConverted && converted->getSize() > 0 ? std::move(converted) : nullptr;
}

VoiceFile& LastVoiceFile::open(VoiceFileKind kind, const ByteImage& bytes, Server& server)
{
    if (!m_file || m_kind != kind || m_bytes != bytes) {
        m_file = std::make_unique<VoiceFile>(kind, bytes, server);
        m_kind = kind;
        m_bytes = bytes;
    }
    return *m_file;
}
