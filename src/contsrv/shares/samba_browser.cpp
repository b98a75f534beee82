/*
 * Lists the hosts and shared folders of the network by running network_list and picking names out
 * of the text that it prints. Each listing builds a ShellCommand, takes its captured output and
 * passes it to parseLines, which hands over one line at a time. The output belongs to the command,
 * so the command has to live until parsing is over. Success means that there was at least one line
 * to parse, not that a name was found.
 */
#include "contsrv/shares/samba_browser.h"

#include <QFileInfo>

#include "com/module_path.h"
#include "contsrv/shares/shell_command.h"

namespace ContSrv {

namespace {

constexpr int headingLines = 7; // before the shares
constexpr unsigned int longestLine = 256;

std::string listingProgram()
{
    static const char insideLibrary = 0;
    return QFileInfo(modulePath(&insideLibrary)).absolutePath().toStdString() + "/network_list";
}

// Calls parse with every line and its number, except for the last line, which only closes the list.
template <typename Parser> _ContSrvResult parseLines(TextFile& output, Parser parse)
{
    char line[longestLine + 1];
    int number = 0;
    while (output.fgetc(line, sizeof(line)) && !output.isEnd())
        parse(std::string_view(line), number++);
    return number > 0 ? ContSrvResult_Success : ContSrvResult_NotHandled;
}

} // namespace

_ContSrvResult SambaBrowser::listHosts(std::vector<std::string>& hosts)
{
    ShellCommand command({listingProgram()});
    TextFile* output = command.execute(true, false);
    if (!output)
        return ContSrvResult_NotHandled;
    hosts.clear();
    return parseLines(*output, [&](std::string_view line, int) {
        // In "\\NAS  Office", the first blank is at 5, so the three characters from 2 on give
        // "NAS".
        const auto nameEnd = line.find(' ');
        if (line.starts_with("\\\\") && nameEnd != std::string_view::npos)
            hosts.emplace_back(line.substr(2, nameEnd - 2));
    });
}

_ContSrvResult SambaBrowser::resolveHost(const std::string& host, std::string& name)
{
    name = host;
    return ContSrvResult_Success;
}

_ContSrvResult SambaBrowser::listShares(std::vector<std::string>& shares, const char* host, const char* user,
                                        const char*)
{
    if (!isHostOrShare(host) || (user && !isUser(user)))
        return ContSrvResult_ShareError;
    ShellCommand command({listingProgram(), host});
    TextFile* output = command.execute(true, false);
    // Cleared before the output is looked at: a program that can't be run leaves an empty list,
    // while a refused host leaves the list as it was.
    shares.clear();
    if (!output)
        return ContSrvResult_NotHandled;
    if (command.status() != 0)
        return ContSrvResult_ShareError;
    return parseLines(*output, [&](std::string_view line, int number) {
        // In "Music     Disk", column is 9, a blank. The search backwards from there stops at 4,
        // the last letter of the name, and 4 + 1 is the length of "Music".
        const auto column = line.rfind(" Disk");
        if (number >= headingLines && column != std::string_view::npos)
            shares.emplace_back(line.substr(0, line.find_last_not_of(' ', column) + 1));
    });
}

} // namespace ContSrv
