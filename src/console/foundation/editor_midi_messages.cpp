/*
 * Builds and recognises the device's System Exclusive messages. Each class supplies its byte
 * template and positions, and the base class fills in, addresses and compares messages through
 * them. Data are inserted before the closing bytes, so a message grows while its header stays in
 * place. For a bulk dump, the checksum comes last because it covers byte count, address and data.
 */
#include "console/foundation/editor_midi_messages.h"

#include <algorithm>
#include <array>

namespace ZebEditorMidi {

namespace {

constexpr std::array<unsigned char, 9> parameterRequest{0xF0, 0x43, 0x30, 0, 0, 0, 0, 0, 0xF7};
constexpr std::array<unsigned char, 9> bulkDumpRequest{0xF0, 0x43, 0x20, 0, 0, 0, 0, 0, 0xF7};
constexpr std::array<unsigned char, 12> bulkDump{0xF0, 0x43, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0xF7};

constexpr int byteCountPos = 5; // where the bytes begin that a bulk dump's checksum covers

// Makes the covered bytes and the checksum add up to a multiple of 128. A sum of 30 gives 98; a
// sum of 0 gives 0.
unsigned char checkSum(const unsigned char* begin, const unsigned char* end)
{
    unsigned sum = 0;
    for (; begin != end; ++begin)
        sum += *begin;
    return (0 - sum) & 0x7F;
}

} // namespace

// Called from the constructors of the derived classes, because a virtual call in the base
// constructor wouldn't reach their templates and positions.
void MessageSuperClass::initialize()
{
    m_bytes.resize(size());
    for (int i = 0; i < size(); ++i)
        m_bytes[i] = msgBase(i);
    m_bytes[idPos()] = 0x7F;
    m_bytes[idPos() + 1] = 0x03;
}

void MessageSuperClass::setAddress(const Address& address)
{
    m_bytes[addressPos()] = address.high;
    m_bytes[addressPos() + 1] = address.mid;
    m_bytes[addressPos() + 2] = address.low;
}

Address MessageSuperClass::getAddress(int, const unsigned char* message)
{
    // The length is not looked at, so the caller must have made sure that the message reaches past
    // its address.
    const unsigned char* address = message + addressPos();
    return {address[0], address[1], address[2]};
}

Address MessageSuperClass::getAddress()
{
    return getAddress(size(), msg());
}

void MessageSuperClass::setDeviceNumber(int number)
{
    // The number is ORed into the low four bits, so a second call would mix both: 3 and then 4
    // leave 7.
    m_bytes[devNumPos()] |= number & 0x0F;
}

bool MessageSuperClass::compareMessageKind(int length, const unsigned char* message)
{
    const unsigned char* id = message + idPos();
    // The length is tested before any byte is read. This message's own device number must still be
    // 0, because only the other message's is masked out. Longer messages match too, as data may
    // follow.
    return length >= size() && std::equal(message, message + devNumPos(), m_bytes.begin())
           && (message[devNumPos()] & 0xF0) == m_bytes[devNumPos()] && id[0] == m_bytes[idPos()]
           && (id[1] == m_bytes[idPos() + 1] || id[1] == 0x0B);
}

bool MessageSuperClass::compareAddress(int length, const unsigned char* message)
{
    return compareMessageKind(length, message) && getAddress(length, message) == getAddress();
}

CParameterChange::CParameterChange()
{
    initialize();
}

int CParameterChange::size() const
{
    // The template's size counts only until initialize() has filled the bytes.
    return m_bytes.empty() ? static_cast<int>(kMsgBase.size()) : static_cast<int>(m_bytes.size());
}

unsigned char CParameterChange::msgBase(int position) const
{
    return kMsgBase[position];
}

void CParameterChange::insertData(unsigned char value)
{
    // The last byte, 0xF7, has to stay the end. The first value lands at position 8 and makes the
    // message 10 bytes long.
    m_bytes.insert(m_bytes.end() - 1, value);
}

void CParameterChange::setData(unsigned char value, int index)
{
    // Overwrites a byte that insertData() has made; an index equal to the number of data bytes
    // would hit the closing 0xF7.
    m_bytes[dataPos() + index] = value;
}

CParameterChangeRequest::CParameterChangeRequest()
{
    // The base constructor has already set up the message, so only the kind in the high four bits
    // changes, and the device number is still 0.
    m_bytes[devNumPos()] = 0x40;
}

CParameterRequest::CParameterRequest()
{
    initialize();
}

unsigned char CParameterRequest::msgBase(int position) const
{
    return parameterRequest[position];
}

CBulkDumpRequest::CBulkDumpRequest()
{
    initialize();
}

unsigned char CBulkDumpRequest::msgBase(int position) const
{
    return bulkDumpRequest[position];
}

CBulkDump::CBulkDump()
{
    initialize();
}

unsigned char CBulkDump::msgBase(int position) const
{
    return bulkDump[position];
}

int CBulkDump::size() const
{
    return static_cast<int>(m_bytes.empty() ? bulkDump.size() : m_bytes.size());
}

void CBulkDump::setData(std::span<const unsigned char> data)
{
    // The count is split into two 7-bit bytes, so 300 becomes 2 and 44. It can express at most
    // 16383 bytes.
    m_bytes[byteCountPos] = data.size() >> 7 & 0x7F;
    m_bytes[byteCountPos + 1] = data.size() & 0x7F;
    m_bytes.insert(m_bytes.end() - 2, data.begin(), data.end());
}

void CBulkDump::setCheckSum()
{
    // The range ends just before the checksum's own byte, which lies in front of 0xF7.
    m_bytes[size() - 2] = checkSum(msg() + byteCountPos, msg() + size() - 2);
}

bool isBulkDump(int length, const unsigned char* message)
{
    return length >= static_cast<int>(bulkDump.size()) && message[0] == 0xF0 && message[1] == 0x43
           && (message[2] & 0xF0) == 0;
}

Address addressOfDump(const unsigned char* message)
{
    // Reads up to byte 9 without a length, so call isBulkDump() first.
    return {message[7], message[8], message[9]};
}

bool isCheckSumValid(int length, const unsigned char* message)
{
    return length >= static_cast<int>(bulkDump.size())
           && checkSum(message + byteCountPos, message + length - 2) == message[length - 2];
}

bool isBulkAcknowledge(int length, const unsigned char* message)
{
    return length == 5 && message[0] == 0xF0 && message[1] == 0x43 && (message[2] & 0xF0) == 0x60 && message[3] == 0x02
           && message[4] == 0xF7;
}

} // namespace ZebEditorMidi
