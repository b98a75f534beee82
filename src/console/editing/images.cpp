/*
 * Moves blocks of the device model into byte images and back. readImage() and writeImage() do the
 * checks that all blocks share; each getter or setter adds the size and the call that copies the
 * bytes. The blocks that the assistant copies are handled under the mutex, which also covers the
 * question for their size. The part voice parameters are the exception: their image is built here,
 * value by value, from the list partVoiceParameters.
 */
#include "console/assistants/zeb_assistant.h"
#include "console/editing/part_voice_parameters.h"
#include "console/editing/shown_values.h"
#include "console/name_map/update_pause.h"

namespace {

// The read callback gets a buffer of exactly size bytes and tells by its result whether it
// succeeded. The image is resized before that, so after a failed read its old content is not to be
// relied on.
template <class Read> HRESULT readImage(QByteArray* image, int size, Read read)
{
    if (!image || size <= 0)
        return E_FAIL;
    image->resize(size);
    return read(reinterpret_cast<unsigned char*>(image->data())) ? S_OK : E_FAIL;
}

template <class Write> HRESULT writeImage(const QByteArray& image, int size, Write write)
{
    // Only an image of exactly the expected length reaches the write callback, which gets no
    // length and so depends on this check. Shorter and longer images are refused before anything
    // is written.
    if (size <= 0 || image.size() != size)
        return E_FAIL;
    return write(reinterpret_cast<const unsigned char*>(image.data())) ? S_OK : E_FAIL;
}

} // namespace

HRESULT ShownValues::getMultiData(QByteArray* image)
{
    const std::lock_guard lock(*mutex());
    return readImage(image, assistant()->multiDataSize(), [&](auto* data) { return assistant()->readMultiData(data); });
}

HRESULT ShownValues::setMultiData(const QByteArray& image)
{
    const std::lock_guard lock(*mutex());
    return writeImage(image, assistant()->multiDataSize(),
                      [&](auto* data) { return assistant()->writeMultiData(data); });
}

HRESULT ShownValues::getMultiPartData(QByteArray* image, int part)
{
    const std::lock_guard lock(*mutex());
    return readImage(image, assistant()->multiPartDataSize(),
                     [&](auto* data) { return assistant()->readMultiPartData(data, part); });
}

HRESULT ShownValues::setMultiPartData(const QByteArray& image, int part)
{
    const std::lock_guard lock(*mutex());
    return writeImage(image, assistant()->multiPartDataSize(),
                      [&](auto* data) { return assistant()->writeMultiPartData(data, part); });
}

HRESULT ShownValues::getPartVoiceParams(QByteArray* image, int part)
{
    if (!ZebAssistant::isPart(part))
        return E_FAIL;
    // Each value takes four bytes in the order of the list, so the image has no addresses in it.
    // Reordering the list would give the bytes of an existing image to other values, and a new
    // length would make writeImage() refuse it.
    return readImage(image, std::size(partVoiceParameters) * 4, [&](unsigned char* data) {
        for (const ValueAddress address : partVoiceParameters) {
            // Unsigned, so that negative values split into bytes cleanly: -1 becomes four bytes of
            // 0xFF.
            const auto value = static_cast<unsigned>(this->value(address, part));
            // Lowest byte first, whatever the byte order of the machine: 300 is 0x12C and gives 2C
            // 01 00 00.
            for (int shift = 0; shift < 32; shift += 8)
                *data++ = static_cast<unsigned char>(value >> shift);
        }
        return true;
    });
}

HRESULT ShownValues::setPartVoiceParams(const QByteArray& image, int part)
{
    if (!ZebAssistant::isPart(part))
        return E_FAIL;
    return writeImage(image, std::size(partVoiceParameters) * 4, [&](const unsigned char* data) {
        for (const ValueAddress address : partVoiceParameters) {
            unsigned value = 0;
            // Reverses the getter: 2C 01 00 00 becomes 0x2C + 0x100 = 300. The cast to unsigned
            // comes before the shift, since a byte of 0x80 or more shifted by 24 would not fit a
            // signed int.
            for (int shift = 0; shift < 32; shift += 8)
                value |= unsigned(*data++) << shift;
            setValue(address, static_cast<int>(value), part);
        }
        // Nothing in the loop reports a failure, so a result of S_OK tells only that the part and
        // the size were right.
        return true;
    });
}

HRESULT ShownValues::getArpeggioData(QByteArray* image)
{
    const std::lock_guard lock(*mutex());
    return readImage(image, assistant()->arpeggioDataSize(),
                     [&](auto* data) { return assistant()->readArpeggioData(data); });
}

HRESULT ShownValues::setArpeggioData(const QByteArray& image)
{
    const std::lock_guard lock(*mutex());
    // Needs a name to last until the write is done; a temporary would end with its own statement.
    // Declared after the lock, it also ends before the mutex is released.
    const SwitchedOff voicesStay(afterChange().followsArpeggioTypes);
    return writeImage(image, assistant()->arpeggioDataSize(),
                      [&](auto* data) { return assistant()->writeArpeggioData(data); });
}

HRESULT ShownValues::getArpeggioPartData(QByteArray* image, int part)
{
    const std::lock_guard lock(*mutex());
    return readImage(image, assistant()->arpeggioPartDataSize(),
                     [&](auto* data) { return assistant()->readArpeggioPartData(data, part); });
}

HRESULT ShownValues::setArpeggioPartData(const QByteArray& image, int part)
{
    const std::lock_guard lock(*mutex());
    // As in setArpeggioData(), this has to outlive the write, here for the block of one part.
    const SwitchedOff voiceStays(afterChange().followsArpeggioTypes);
    return writeImage(image, assistant()->arpeggioPartDataSize(),
                      [&](auto* data) { return assistant()->writeArpeggioPartData(data, part); });
}

// A second block of the same part, with a size of its own. Its images can't stand in for those of
// getArpeggioPartData().
HRESULT ShownValues::getArpeggioPartData2(QByteArray* image, int part)
{
    const std::lock_guard lock(*mutex());
    return readImage(image, assistant()->arpeggioPartData2Size(),
                     [&](auto* data) { return assistant()->readArpeggioPartData2(data, part); });
}

HRESULT ShownValues::setArpeggioPartData2(const QByteArray& image, int part)
{
    const std::lock_guard lock(*mutex());
    return writeImage(image, assistant()->arpeggioPartData2Size(),
                      [&](auto* data) { return assistant()->writeArpeggioPartData2(data, part); });
}

HRESULT ShownValues::getPartVoiceData(QByteArray* image, int part)
{
    const std::lock_guard lock(*mutex());
    // The image has voiceDataSize() bytes, the same length by which EditorModes::checkHidden()
    // takes a voice as complete.
    return readImage(image, assistant()->voiceDataSize(),
                     [&](auto* data) { return assistant()->readVoiceData(data, part); });
}

HRESULT ShownValues::setPartVoiceData(const QByteArray& image, int part)
{
    const std::lock_guard lock(*mutex());
    // A voice write holds back another reaction than the arpeggio writes do: announcesTypeChanges,
    // not followsArpeggioTypes. It too must last until writeVoiceData() has returned.
    const SwitchedOff typesChangeQuietly(afterChange().announcesTypeChanges);
    return writeImage(image, assistant()->voiceDataSize(),
                      [&](auto* data) { return assistant()->writeVoiceData(data, part); });
}
