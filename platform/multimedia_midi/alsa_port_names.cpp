/*
 * Lists the sequencer's ports and gives each a unique name. givenName() builds a name from what
 * the sequencer reports; nameUniquely() then keeps names from the earlier list and numbers equal
 * ones. The caller passes its last list as known, so a device keeps its name while others come and
 * go.
 */
#include "multimedia_midi/alsa_port_names.h"

#include <algorithm>

#include <QRegularExpression>

namespace {

// Both bits are needed: one to transfer data, the other to allow a subscription.
constexpr unsigned readable = SND_SEQ_PORT_CAP_READ | SND_SEQ_PORT_CAP_SUBS_READ;
constexpr unsigned writable = SND_SEQ_PORT_CAP_WRITE | SND_SEQ_PORT_CAP_SUBS_WRITE;

// The unit's driver for other systems gives its ports these names, and the editor looks for them.
const QString unitName = QStringLiteral("DREVAN CORDA-U KV");

QString givenName(const QString& client, const QString& port)
{
    // The greedy .* leaves the last digit to the group, so a matching port that ends in 2 becomes
    // Port2 whatever its client is called.
    static const QRegularExpression unitPort(QStringLiteral("CORDA-U KV.*([1-4])$"));
    if (const auto match = unitPort.match(port); match.hasMatch())
        return unitName + " Port" + match.captured(1);
    return port.startsWith(client) ? port : client + ' ' + port;
}

// Makes different names for equal devices.
QString numberedName(const QString& name, int number)
{
    if (number == 1)
        return name;
    // The number goes behind the unit's name, so the name still ends in its port: the second unit
    // gets " 2 Port1" there, while another device gets " (2)" at the end.
    if (name.startsWith(unitName + " Port"))
        return QString(name).insert(unitName.size(), ' ' + QString::number(number));
    return name + " (" + QString::number(number) + ')';
}

void nameUniquely(std::vector<AlsaPort>& ports, const std::vector<AlsaPort>& known)
{
    for (AlsaPort& port : ports) {
        // The address alone isn't enough: another device may have taken it over, and then the
        // given name differs.
        const auto before = std::ranges::find(known, port.address, &AlsaPort::address);
        if (before != known.end() && before->givenName == port.givenName)
            port.name = before->name;
    }
    // Runs after the first loop, so that a new port can't take a name that a later port keeps.
    for (AlsaPort& port : ports)
        for (int number = 1; port.name.isEmpty(); ++number) {
            const QString name = numberedName(port.givenName, number);
            if (std::ranges::find(ports, name, &AlsaPort::name) == ports.end())
                port.name = name;
        }
}

} // namespace

std::vector<AlsaPort> listAlsaPorts(snd_seq_t* sequencer, int ownClient, const std::vector<AlsaPort>& known)
{
    std::vector<AlsaPort> ports;
    snd_seq_client_info_t* client;
    snd_seq_port_info_t* port;
    snd_seq_client_info_alloca(&client);
    snd_seq_port_info_alloca(&port);
    snd_seq_client_info_set_client(client, SND_SEQ_CLIENT_SYSTEM); // The search begins after this client.
    while (snd_seq_query_next_client(sequencer, client) >= 0) {
        const int number = snd_seq_client_info_get_client(client);
        if (number == ownClient)
            continue;
        snd_seq_port_info_set_client(port, number);
        // The query looks for the next higher port, so -1 makes it begin with port 0.
        snd_seq_port_info_set_port(port, -1);
        while (snd_seq_query_next_port(sequencer, port) >= 0) {
            const unsigned can = snd_seq_port_info_get_capability(port);
            const bool input = (can & readable) == readable, output = (can & writable) == writable;
            // The empty third field, the name, marks the port as unnamed for nameUniquely().
            if ((input || output) && !(can & SND_SEQ_PORT_CAP_NO_EXPORT))
                ports.push_back({{number, snd_seq_port_info_get_port(port)},
                                 givenName(QString::fromUtf8(snd_seq_client_info_get_name(client)),
                                           QString::fromUtf8(snd_seq_port_info_get_name(port))),
                                 {},
                                 {input, output}});
        }
    }
    nameUniquely(ports, known);
    return ports;
}
