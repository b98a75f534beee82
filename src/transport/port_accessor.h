#pragma once

#include "include/midi_ports.h"

// The machine's MIDI ports. Each has an id that stays the same at every start of the program. The ids are kept in the
// user's settings for the given organisation and application.
class KV_API UniIMIDIPortAccessor : public IMIDIPortAccessor {
public:
    UniIMIDIPortAccessor(const QString& organisation, const QString& application);

    void init();

    void Release() override;
    // Returns the id of the first port of that name, looking at inputs first.
    QUuid portIdentity(const QString& name, bool output) const override;
    QString portName(const QUuid& port) const override; // Returns the port's whole entry text.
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

// The caller ends the accessor with Release(), which stores the ids of new ports.
KV_API IMIDIPortAccessor* MIDIPortAccessor(const QString& organisation, const QString& application);
