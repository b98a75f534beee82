#pragma once

#include <memory>
#include <string>
#include <vector>

#include <QProcessEnvironment>
#include <QTemporaryFile>

#include "content_service/text_file.h"

namespace ContSrv {

// Runs a program of the system once, with a list of arguments and never through a shell.
class KV_API ShellCommand {
public:
    // The program's name comes first.
    explicit ShellCommand(std::vector<std::string> command);
    virtual ~ShellCommand() = default;

    // Use it for secrets: every user of this computer can read the arguments of a program, but not its variables.
    void setVariable(const std::string& name, const std::string& value);

    // Waits for the program. Returns its output if that is captured, otherwise null. It also returns null if there is
    // no place for the output; then the program has not run.
    TextFile* execute(bool captureOutput, bool includeErrors);
    // The program's exit status, or -1 as long as there is none.
    int status() const { return m_status; }

private:
    std::vector<std::string> m_command;
    QProcessEnvironment m_environment;
    int m_status = -1;
    bool m_executed = false;
    QTemporaryFile m_outputFile;
    std::unique_ptr<TextFile> m_output;
};

} // namespace ContSrv
