#pragma once

#include <map>
#include <memory>
#include <vector>

#include "console/assistants/zeb_assistant.h"
#include "content_service/project_file.h"

class QIODevice;

// Files with voices that can be taken over. Those of the previous series have to be converted.
enum class VoiceFileKind : int {
    None,
    KeyboardDocument, // ".K0D"
    OwnDocument,      // ".K1D"
    KeyboardContents, // ".K0B", ".K0W"
    Voices,           // ".P7D", of the previous series' keyboards
    MultiParts,       // ".N4D", ".N2D": the same with a multi behind it
    UnitVoices,       // ".P9D", of the previous series' unit without a keyboard
    UnitMultiParts,   // ".N3D"
};

// The size of a MultiParts file. Older files are shorter, and have no multi that could be opened.
inline constexpr std::size_t multiPartsSize = 524750;

VoiceFileKind importFileKind(const QString& path); // by the name
VoiceFileKind documentFileKind(int documentKind);  // by the number that the application object gives the kind

// Reads a file of this kind, and no more than it may hold. Returns E_FAIL for another kind of file, and damagedDocument
// for a damaged one.
HRESULT readVoiceFile(QIODevice& device, VoiceFileKind kind, QByteArray& file);

// The voices in such a file, by the numbers that they get in the editor. A file of the unit without a keyboard is read
// as two containers. The second one has the third user bank in the place of the first, so its voices get the numbers
// of the third bank.
class VoiceFile {
public:
    VoiceFile(VoiceFileKind kind, const ByteImage& file, ContSrv::Server& server);

    HRESULT getResult() const { return m_result; } // as readVoiceFile
    ContentNames getNames() const;
    // The voice as a content of this device. Null when the file has no such voice, or several, or a damaged one.
    std::unique_ptr<ContSrv::Data> readVoice(unsigned number);

private:
    using Bytes = std::span<const unsigned char>;

    struct Container {
        std::unique_ptr<ContSrv::Data> bytes;
        std::unique_ptr<ContSrv::ProjectFile> file;
    };
    struct Voice {
        ContSrv::ProjectFile* file;
        ContSrv::ProjectFile::EntryElement entry;
    };

    bool open(VoiceFileKind kind, Bytes file);
    template <class File> bool addContainer(Bytes bytes, unsigned lastNumber, unsigned addedNumber);

    ContSrv::Server& m_server;
    HRESULT m_result = E_FAIL;
    std::vector<Container> m_containers;
    std::multimap<unsigned, Voice> m_voices;
};

// Keeps the last file open, since whole banks are imported voice by voice.
class LastVoiceFile {
public:
    VoiceFile& open(VoiceFileKind kind, const ByteImage& bytes, ContSrv::Server& server);

private:
    VoiceFileKind m_kind = VoiceFileKind::None;
    ByteImage m_bytes;
    std::unique_ptr<VoiceFile> m_file;
};
