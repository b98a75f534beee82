#pragma once

#include <string>
#include <vector>

#include "content_service/text_file.h"

namespace ContSrv {

// A program of the system, run once with a list of arguments and never through a shell.
class KV_API ShellCommand {
public:
    // The program's name comes first.
    explicit ShellCommand(std::vector<std::string> command) : m_command(std::move(command)) {}
    virtual ~ShellCommand() = default;

    // Waits for the program and gives what it wrote, when that was captured.
    TextFile* execute(bool captureOutput, bool includeErrors);

private:
    std::vector<std::string> m_command;
};

} // namespace ContSrv
