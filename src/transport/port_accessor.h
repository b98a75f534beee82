#pragma once

#include "include/midi_ports.h"

// The machine's MIDI ports, each with an id that it keeps from one run of the program to the next. The ids
// stand in the user's settings of the given organisation and application.
class KV_API UniIMIDIPortAccessor : public IMIDIPortAccessor {
public:
    UniIMIDIPortAccessor(const QString& organisation, const QString& application);

    void init();

    void Release() override;
    QUuid portIdentity(const QString& name, bool output) const override; // of the first port of that name, inputs first
    QString portName(const QUuid& port) const override;                  // the whole entry
    int numberOfPlugs(bool output) const override;
    const TSystemMIDIMap& plugs(bool output) const override;

    virtual ~UniIMIDIPortAccessor() = default;

protected:
    virtual QString deviceName(int index, bool output) const = 0;
    virtual int numberOfDevices(bool output) const = 0;

private:
    TSystemMIDIMap m_inputs;
    TSystemMIDIMap m_outputs;
    QString m_organisation;
    QString m_application;
};

class KV_API WinIMIDIPortAccessor : public UniIMIDIPortAccessor {
public:
    using UniIMIDIPortAccessor::UniIMIDIPortAccessor;

protected:
    QString deviceName(int index, bool output) const override;
    int numberOfDevices(bool output) const override;
};

// Whoever calls this ends the accessor with Release, which stores the ids of new ports.
KV_API IMIDIPortAccessor* MIDIPortAccessor(const QString& organisation, const QString& application);
