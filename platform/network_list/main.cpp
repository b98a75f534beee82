// Lists the computers of the local network that share folders, or the folders that the given computer shares. Keep the
// form of these lists, since the content server reads them (src/contsrv/shares/samba_browser.cpp).

#include <cstdio>
#include <optional>

#include <QByteArrayList>

#include "network_list/system_program.h"

namespace {

// Returns the lines that the program prints, or nothing if it fails.
std::optional<QByteArrayList> readLines(const QString& program, const QStringList& arguments)
{
    QProcess process;
    process.setProcessChannelMode(QProcess::ForwardedErrorChannel);
    if (runSystemProgram(process, program, arguments) != 0)
        return std::nullopt;
    return process.readAllStandardOutput().split('\n');
}

void printHosts()
{
    QByteArrayList hosts;
    for (const QByteArray& line : readLines("avahi-browse", {"-tpr", "_smb._tcp"}).value_or(QByteArrayList())) {
        const QByteArray host = line.startsWith('=') ? line.split(';').value(6) : QByteArray();
        // A computer with several addresses is found several times.
        if (!host.isEmpty() && !hosts.contains(host))
            hosts.append(host);
    }
    for (const QByteArray& host : hosts)
        std::printf("\\\\%s  Computer\n", host.constData());
}

bool printShares(const char* host)
{
    const auto lines = readLines("smbclient", {"-g", "-N", "-L", "//" + QString::fromLocal8Bit(host)});
    if (!lines)
        return false;
    std::printf("\n\n\n\n\n\n\n"); // The content server skips seven lines as a heading.
    for (const QByteArray& line : *lines) {
        const QByteArrayList fields = line.split('|');
        if (fields[0] == "Disk" && fields.size() > 1)
            std::printf("%s  Disk\n", fields[1].constData());
    }
    return true;
}

} // namespace

int main(int argc, char** argv)
{
    if (argc < 2)
        printHosts();
    else if (!printShares(argv[1]))
        return 1;
    std::printf("End of the list\n"); // The content server skips the last line.
    return 0;
}
