#pragma once

#include <utility>
#include <vector>

#include <QString>

#include <alsa/asoundlib.h>

using AlsaAddress = std::pair<int, int>; // client and port

struct AlsaPort {
    AlsaAddress address;
    QString givenName;
    QString name;      // unique among all ports
    bool direction[2]; // whether it can be an input, and an output
};

// Lists every port that a program can connect to, except those of "ownClient". Ports in "known" keep their names. Names
// don't contain the sequencer's numbers, since these can change at every start.
std::vector<AlsaPort> listAlsaPorts(snd_seq_t* sequencer, int ownClient, const std::vector<AlsaPort>& known);
