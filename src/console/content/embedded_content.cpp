#include "console/content/embedded_content.h"

#include <span>
#include <string_view>

#include <QResource>
#include <QtEndian>

#include "content_service/file.h"

namespace {

constexpr std::string_view userArea = "UserTemplate/";

// The pack begins with a list of the files: a path, a zero byte, and the size in four bytes. An empty path ends the
// list. Then come the bytes of all files.
template <class Take> void forEachFile(Take take)
{
    const QResource pack(QStringLiteral(":/content/preset_files"));
    const auto pathAt = [](const unsigned char* place) {
        return std::string_view(reinterpret_cast<const char*>(place));
    };
    constexpr std::size_t fixedPart = 1 + sizeof(quint32);
    const unsigned char* contents = pack.data();
    while (!pathAt(contents).empty())
        contents += pathAt(contents).size() + fixedPart;
    ++contents;
    for (const unsigned char* entry = pack.data(); !pathAt(entry).empty(); entry += pathAt(entry).size() + fixedPart) {
        const auto size = qFromBigEndian<quint32>(entry + pathAt(entry).size() + 1);
        take(pathAt(entry), std::span(contents, size));
        contents += size;
    }
}

std::string pathBelow(const std::string& rootPath, std::string_view path)
{
    return rootPath + '/' + std::string(path);
}

} // namespace

void registerEmbeddedContent(const std::string& rootPath)
{
    forEachFile([&](std::string_view path, std::span<const unsigned char> bytes) {
        ContSrv::File::setBuiltInFile(pathBelow(rootPath, path).c_str(), bytes, !path.starts_with(userArea));
    });
}

void resetUserArea(const std::string& rootPath)
{
    ContSrv::File::remove((pathBelow(rootPath, userArea) + '*').c_str());
    forEachFile([&](std::string_view path, std::span<const unsigned char> bytes) {
        if (path.starts_with(userArea))
            ContSrv::File::setBuiltInFile(pathBelow(rootPath, path).c_str(), bytes, false);
    });
}

std::optional<ArpeggioVoice> voiceOfArpeggioType(unsigned type)
{
    static const QResource voices(QStringLiteral(":/content/arpeggio_voices"));
    const auto* table = reinterpret_cast<const ArpeggioVoice*>(voices.data());
    return type >= 1 && type <= voices.size() / sizeof(ArpeggioVoice) ? std::optional(table[type - 1]) : std::nullopt;
}
