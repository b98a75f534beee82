#pragma once

#include <QMap>
#include <QString>
#include <QUuid>

#include "com/api.h"
#include "com/fixed_types.h"
#include "com/guid.h"

// Port id to entry text: the port's number, counted from 1, ";" and its name.
class KV_API TSystemMIDIMap : public QMap<QUuid, QString> {};

// Tells which ports there are. "output" chooses between inputs (false) and outputs (true).
class KV_API IMIDIPortAccessor {
public:
    virtual void Release() = 0; // ends the accessor's life
    virtual QUuid portIdentity(const QString& name, bool output) const = 0;
    virtual QString portName(const QUuid& port) const = 0;
    virtual int numberOfPlugs(bool output) const = 0;
    virtual const TSystemMIDIMap& plugs(bool output) const = 0;

protected:
    ~IMIDIPortAccessor() = default;
};

// A list of ports as it is handed from one component to another. The receiver frees every name, then the array,
// with CoTaskMemFree.
struct TMIDIPortInfo {
    LONG port = 0; // counted from 1
    GUID id;
    unsigned short* name = nullptr; // zero-terminated
};

struct TMIDIPortInfoList {
    LONG count = 0;
    TMIDIPortInfo* ports = nullptr;
};

// Takes MIDI bytes. What the two flags mean, sender and receiver agree for each use.
class KV_API TMIDIReaderRefConInterface {
public:
    virtual int read(int length, const unsigned char* bytes, bool first, bool second) = 0;

protected:
    ~TMIDIReaderRefConInterface() = default;
};

// One MIDI port of the framework, as the host gives it. An implementation is an IMIDIPortAccessor too.
class KV_API TMIDIProxyInOut : public TMIDIReaderRefConInterface {
public:
    virtual ~TMIDIProxyInOut() = default;

    virtual bool sendMidiToHost(int length, const unsigned char* bytes) = 0;
    virtual QUuid portDescriptor(int direction) const = 0; // 0 input, 1 output
    virtual int assignPorts(const QUuid* inputAndOutput, int port) = 0;
    virtual void setChannelPort(bool channelPort) = 0; // A channel port carries notes, a data port dumps.
    virtual bool isChannelPort() const = 0;
};
