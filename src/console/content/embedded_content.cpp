#include "console/content/embedded_content.h"

#include <string_view>

#include <QResource>
#include <QtEndian>

#include "content_service/file.h"

namespace {

constexpr std::string_view userArea = "UserTemplate/";

// Each file is its path, ended by a zero byte, its size in four bytes, and its bytes.
template <class Take> void forEachFile(Take take)
{
    const QResource pack(QStringLiteral(":/content/preset_files"));
    const unsigned char* next = pack.data();
    const unsigned char* const end = next + pack.size();
    while (next < end) {
        const std::string_view path(reinterpret_cast<const char*>(next));
        next += path.size() + 1;
        const auto size = qFromBigEndian<quint32>(next);
        next += sizeof(size);
        take(path, next, size);
        next += size;
    }
}

std::string pathBelow(const std::string& rootPath, std::string_view path)
{
    return rootPath + '/' + std::string(path);
}

} // namespace

void registerEmbeddedContent(const std::string& rootPath)
{
    forEachFile([&](std::string_view path, const unsigned char* bytes, unsigned size) {
        const auto add = path.starts_with(userArea) ? ContSrv::File::setFile : ContSrv::File::setFixedFile;
        add(pathBelow(rootPath, path).c_str(), bytes, size);
    });
}

void resetUserArea(const std::string& rootPath)
{
    ContSrv::File::remove((pathBelow(rootPath, userArea) + '*').c_str());
    forEachFile([&](std::string_view path, const unsigned char* bytes, unsigned size) {
        if (path.starts_with(userArea))
            ContSrv::File::setFile(pathBelow(rootPath, path).c_str(), bytes, size);
    });
}

std::optional<ArpeggioVoice> voiceOfArpeggioType(unsigned type)
{
    static const QResource voices(QStringLiteral(":/content/arpeggio_voices"));
    const auto* table = reinterpret_cast<const ArpeggioVoice*>(voices.data());
    return type >= 1 && type <= voices.size() / sizeof(ArpeggioVoice) ? std::optional(table[type - 1]) : std::nullopt;
}
