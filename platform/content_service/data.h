#pragma once

#include "content_service/content_types.h"
#include "system_service/memory_holder.h"

namespace ContSrv {

// The bytes of one content, behind the holder's header. Numbers stand most significant byte first, as in
// the device's files, whatever the header says. read and write answer how many values they moved, which
// is less than asked only at the end of the data. seek counts from the header like the holder's.
class KV_API Data : public EvtSrv::MemoryHolder {
public:
    // payloadSize and spare: what to make room for now and for what may be appended. More comes by itself.
    explicit Data(unsigned int payloadSize = 0, unsigned int spare = 996);
    // A copy takes the bytes and the position. It belongs to no file, so the open mode is not copied.
    Data(const Data& other);
    Data& operator=(const Data& other);

    unsigned int read(unsigned char* values, unsigned int count);
    unsigned int read(unsigned short* values, unsigned int count);
    unsigned int read(unsigned int* values, unsigned int count);
    unsigned int write(const unsigned char* values, unsigned int count);
    unsigned int write(const unsigned short* values, unsigned int count);
    unsigned int write(const unsigned int* values, unsigned int count);
    // Writes a number as a MIDI file does, seven bits a byte. Answers how many bytes it took.
    unsigned int writeVarData(unsigned int value);

    unsigned int getSize() const { return getUsedSize() - HeaderSize; } // of the payload
    unsigned char* getPayload() { return getData() + HeaderSize; }
    const unsigned char* getPayload() const { return getData() + HeaderSize; }
    unsigned int getPayloadPosition() const { return tell() - HeaderSize; }
    // Gives 0 when done; a position behind the end changes nothing.
    int seekPayload(unsigned int position);
    // The text at the current position; null unless a zero byte ends it within the data.
    const char* getStringPointer() const;

    // How the file was opened that gave these data; data made elsewhere are for reading and writing.
    unsigned int getOpenMode() const { return m_openMode; }

private:
    friend class DataFile;

    unsigned int m_openMode = OpenMode_ReadWrite;
};

} // namespace ContSrv
