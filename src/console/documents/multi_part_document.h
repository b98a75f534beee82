#pragma once

#include "console/assistants/voice_file.h"

class NamedValues;

// A document of the previous series' multi part editors: the user's voices, and a multi. The constructor converts all
// voices, so that a document that can't be read replaces nothing.
class MultiPartDocument {
public:
    MultiPartDocument(VoiceFileKind kind, const ByteImage& document, ContSrv::Server& server);

    HRESULT getResult() const { return m_result; } // S_OK, E_FAIL for another kind of file, or damagedDocument
    bool storeVoices(ZebModelRuntime& runtime);    // Replaces all of the user's stored voices.
    void applyMulti(NamedValues& memory) const;

private:
    struct Voice {
        unsigned number;
        std::string name;
        std::unique_ptr<ContSrv::Data> data;
    };

    HRESULT convertVoices(VoiceFile& file);

    VoiceFileKind m_kind;
    const ByteImage& m_document;
    std::vector<Voice> m_voices;
    HRESULT m_result;
};
