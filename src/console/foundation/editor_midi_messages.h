#pragma once

#include <array>
#include <span>
#include <vector>

#include "com/api.h"
#include "include/device_address.h"

// The editor's own messages to the device, and the recognition of what the device sends.
namespace ZebEditorMidi {

// A message as it goes on the wire. A new one is ready to take its address and device number.
class KV_API MessageSuperClass {
public:
    virtual ~MessageSuperClass() = default;

    virtual void initialize();
    virtual void setAddress(const Address& address);
    virtual Address getAddress(int length, const unsigned char* message); // of another message of this kind
    virtual Address getAddress();
    virtual void setDeviceNumber(int number); // Call it only once.
    virtual int size() const = 0;
    // Compare another message with this one, whichever device it is for: the first function only its kind, the second
    // one also its address.
    virtual bool compareMessageKind(int length, const unsigned char* message);
    virtual bool compareAddress(int length, const unsigned char* message);

    const unsigned char* msg() const { return m_bytes.data(); }

protected:
    virtual int devNumPos() const = 0;
    virtual int addressPos() const = 0;
    virtual int idPos() const = 0;
    virtual unsigned char msgBase(int position) const = 0;

    std::vector<unsigned char> m_bytes;
};

class KV_API CParameterChange : public MessageSuperClass {
public:
    static constexpr std::array<unsigned char, 9> kMsgBase{0xF0, 0x43, 0x10, 0, 0, 0, 0, 0, 0xF7};

    CParameterChange();

    int size() const override;
    void insertData(unsigned char value); // behind the data that are there
    void setData(unsigned char value, int index);

protected:
    int devNumPos() const override { return 2; }
    int addressPos() const override { return 5; }
    int idPos() const override { return 3; }
    unsigned char msgBase(int position) const override;
    virtual int dataPos() const { return 8; }
};

// Asks the device to change a value; it answers with the change.
class KV_API CParameterChangeRequest : public CParameterChange {
public:
    CParameterChangeRequest();
};

class KV_API CParameterRequest : public MessageSuperClass {
public:
    CParameterRequest();

    int size() const override { return 9; }

protected:
    int devNumPos() const override { return 2; }
    int addressPos() const override { return 5; }
    int idPos() const override { return 3; }
    unsigned char msgBase(int position) const override;
};

class KV_API CBulkDumpRequest : public MessageSuperClass {
public:
    CBulkDumpRequest();

    int size() const override { return 9; }

protected:
    int devNumPos() const override { return 2; }
    int addressPos() const override { return 5; }
    int idPos() const override { return 3; }
    unsigned char msgBase(int position) const override;
};

// A dump without data ends a transfer.
class KV_API CBulkDump : public MessageSuperClass {
public:
    CBulkDump();

    int size() const override;
    void setData(std::span<const unsigned char> data); // Call it only once.
    void setCheckSum();                                // Call it last, when all else is set.

protected:
    int devNumPos() const override { return 2; }
    int addressPos() const override { return 7; }
    int idPos() const override { return 3; }
    unsigned char msgBase(int position) const override;
};

KV_API bool isBulkDump(int length, const unsigned char* message);
KV_API Address addressOfDump(const unsigned char* message);
KV_API bool isCheckSumValid(int length, const unsigned char* message);
KV_API bool isBulkAcknowledge(int length, const unsigned char* message);

} // namespace ZebEditorMidi
