/*
 * Turns a document's bytes into a list of user voices and one multi. The constructor does all the
 * reading and leaves the outcome in getResult(); only after S_OK are storeVoices() and
 * applyMulti() of use. m_document is a reference that applyMulti() reads again, so the caller's
 * bytes must outlive this object.
 */
#include "console/documents/multi_part_document.h"

#include "cma/job_tools/job_tools.h"
#include "cma/models/voice_banks.h"
#include "console/assistants/model_runtime.h"
#include "console/documents/multi_part_data.h"
#include "content_service/work.h"
#include "utilities/document.h"

using namespace ContSrv;

namespace {

// Voices of songs and patterns can be in such a file, too, but have no place here.
bool isInUserBank(unsigned number)
{
    // The number holds one byte each for msb, lsb and voice: 0x010203 gives msb 1, lsb 2 and voice
    // 3.
    const auto msb = static_cast<unsigned char>(number >> 16);
    const auto lsb = static_cast<unsigned char>(number >> 8);
    const auto bank = CMA::findVoiceBank(msb, lsb, false);
    return bank && CMA::isVoice(static_cast<int>(*bank), static_cast<int>(number & 0xFF));
}

} // namespace

MultiPartDocument::MultiPartDocument(VoiceFileKind kind, const ByteImage& document, Server& server)
    : m_kind(kind), m_document(document)
{
    VoiceFile file(kind, document, server);
    m_result = file.getResult() == S_OK ? convertVoices(file) : file.getResult();
}

HRESULT MultiPartDocument::convertVoices(VoiceFile& file)
{
    if (m_kind == VoiceFileKind::MultiParts && m_document.size() != multiPartsSize)
        return E_FAIL;
    for (auto& [number, name] : file.getNames()) {
        if (!isInUserBank(number))
            continue;
        auto data = file.readVoice(number);
        if (!data)
            return NS_Utilities::damagedDocument;
        m_voices.push_back({number, name, std::move(data)});
    }
    return S_OK;
}

bool MultiPartDocument::storeVoices(ZebModelRuntime& runtime)
{
    const _ContSrvResult removed = runtime.work.removeContent(ContType_Voice, ContentNumber_All);
    if (removed != ContSrvResult_Success && removed != ContSrvResult_NothingThere)
        return false;
    runtime.work.postponeConfig();
    bool stored = true;
    // The data is moved out, so this works once per document. With "stored" as the last operand,
    // one failure doesn't keep the other voices from being tried, yet the result stays false.
    for (Voice& voice : m_voices)
        stored =
            runtime.model.getJobTools()->storeContent(ContType_Voice, voice.number, std::move(voice.data))
                == CMA::JOB::Success
            && runtime.work.setContentName(ContType_Voice, voice.number, voice.name, false) == ContSrvResult_Success
            && stored;
    // sync() stands first so that it also runs after a voice has failed.
    return runtime.work.sync() == ContSrvResult_Success && stored;
}

void MultiPartDocument::applyMulti(NamedValues& memory) const
{
    const std::span<const unsigned char> document(m_document);
    applyMultiPartData(memory, document.last<multiPartDataSize>(), m_kind == VoiceFileKind::UnitMultiParts);
}
