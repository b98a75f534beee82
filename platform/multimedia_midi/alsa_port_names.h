#pragma once

#include <utility>
#include <vector>

#include <QString>

#include <alsa/asoundlib.h>

using AlsaAddress = std::pair<int, int>; // client and port

struct AlsaPort {
    AlsaAddress address;
    QString givenName;
    QString name;      // no other port has it
    bool direction[2]; // what the program can use it for: input, output
};

// Every port that one can connect to, but those of the given client. Ports that are in "known" keep their
// names. The sequencer's numbers are no part of a name, for they change from day to day.
std::vector<AlsaPort> listAlsaPorts(snd_seq_t* sequencer, int ownClient, const std::vector<AlsaPort>& known);
