#include "mainEditor_addon/library_browser/copied_voices.h"

#include <QDataStream>
#include <QIODevice>
#include <QMimeData>

namespace {

const QString format = QStringLiteral("application/x-drevan-unit_kv-voice");

bool read(QDataStream& stream, QByteArray& bytes, quint32 length)
{
    if (length > stream.device()->bytesAvailable())
        return false;
    bytes.resize(length);
    return stream.readRawData(bytes.data(), static_cast<int>(length)) == static_cast<int>(length);
}

bool read(QDataStream& stream, VoiceChange& voice)
{
    quint32 textLength = 0;
    quint32 dataLength = 0;
    stream >> voice.slot.bank >> voice.slot.program >> textLength >> dataLength;
    if (stream.status() != QDataStream::Ok || !read(stream, voice.content.text, textLength)
        || !read(stream, voice.content.data, dataLength))
        return false;
    if (textLength == 0)
        return true; // a voice without contents, whose place stays as it is
    const qsizetype end = voice.content.text.indexOf('\0');
    voice.content.text.truncate(end);
    return end >= 0;
}

} // namespace

std::optional<CopiedVoices> CopiedVoices::from(const QMimeData* data)
{
    if (!data || !data->hasFormat(format))
        return {};
    QDataStream stream(data->data(format));
    stream.setByteOrder(QDataStream::LittleEndian);
    CopiedVoices block;
    quint8 isBank = 0;
    quint8 isMixed = 0;
    quint16 reserved = 0;
    quint32 isDrum = 0;
    quint32 count = 0;
    stream >> block.window >> isBank >> isMixed >> reserved >> isDrum >> count;
    block.isBank = isBank != 0;
    block.isMixed = isMixed != 0;
    block.isDrum = isDrum != 0;
    for (quint32 i = 0; i < count; ++i) {
        VoiceChange voice;
        if (!read(stream, voice))
            return {};
        block.voices.append(voice);
    }
    return block.voices.isEmpty() ? std::nullopt : std::optional(block);
}

QMimeData* CopiedVoices::toMimeData() const
{
    QByteArray bytes;
    QDataStream stream(&bytes, QIODevice::WriteOnly);
    stream.setByteOrder(QDataStream::LittleEndian);
    stream << window << quint8(isBank) << quint8(isMixed) << quint16(0) << quint32(isDrum) << quint32(voices.size());
    for (const auto& [slot, content] : voices) {
        const auto textLength = static_cast<int>(content.text.size()) + 1; // with the zero behind it
        const auto dataLength = static_cast<int>(content.data.size());
        stream << slot.bank << slot.program << textLength << dataLength;
        stream.writeRawData(content.text.constData(), textLength);
        stream.writeRawData(content.data.constData(), dataLength);
    }
    auto* data = new QMimeData;
    data->setData(format, bytes);
    return data;
}
