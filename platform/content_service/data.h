#pragma once

#include "content_service/content_types.h"
#include "system_service/memory_holder.h"

namespace ContSrv {

// The bytes of one content, after the holder's header. Numbers always have the most significant byte first, as in the
// device's files. read() and write() return how many values they moved: fewer than asked for only at the end of the
// data. seek() counts from the start of the header, as in MemoryHolder.
class KV_API Data : public EvtSrv::MemoryHolder {
public:
    // Makes room for payloadSize and spare bytes. The data still grow by themselves.
    explicit Data(unsigned int payloadSize = 0, unsigned int spare = 996);
    // Copies the bytes and the position, but not the open mode, since a copy belongs to no file.
    Data(const Data& other);
    Data& operator=(const Data& other);

    unsigned int read(unsigned char* values, unsigned int count);
    unsigned int read(unsigned short* values, unsigned int count);
    unsigned int read(unsigned int* values, unsigned int count);
    unsigned int write(const unsigned char* values, unsigned int count);
    unsigned int write(const unsigned short* values, unsigned int count);
    unsigned int write(const unsigned int* values, unsigned int count);
    // Writes a number as in a MIDI file, with seven bits in each byte. Returns the number of bytes.
    unsigned int writeVarData(unsigned int value);

    unsigned int getSize() const { return getUsedSize() - HeaderSize; } // of the payload
    unsigned char* getPayload() { return getData() + HeaderSize; }
    const unsigned char* getPayload() const { return getData() + HeaderSize; }
    unsigned int getPayloadPosition() const { return tell() - HeaderSize; }
    // Returns 0 after success. A position after the end changes nothing.
    int seekPayload(unsigned int position);
    // The text at the current position. Null: the data end before the text does.
    const char* getStringPointer() const;

    // The open mode of the file that the data come from. Other data can be read and written.
    unsigned int getOpenMode() const { return m_openMode; }

private:
    friend class DataFile;

    unsigned int m_openMode = OpenMode_ReadWrite;
};

} // namespace ContSrv
