/*
 * Runs a program through QProcess and keeps its exit status and, if wanted, its output in a
 * temporary file that is read back as a TextFile. The variables have to be set before execute,
 * which copies them into the process. The temporary file lasts as long as the ShellCommand, and so
 * does the pointer that execute returns.
 */
#include "contsrv/shares/shell_command.h"

#include <QDir>

#include "network_list/system_program.h"

namespace ContSrv {

namespace {

constexpr int longestTemp = 260;

// Returns the folder in which the path of the variable TEMP lies, or else the system's folder for temporary files.
QString outputFolder()
{
    const QString temp = qEnvironmentVariable("TEMP");
    // "/tmp/work/x" gives "/tmp/work". An unset variable, a path that is too long (both -1) and
    // "/tmp" (0) lead to the system's folder.
    const auto end = temp.size() <= longestTemp ? temp.lastIndexOf('/') : -1;
    return end > 0 ? temp.left(end) : QDir::tempPath();
}

} // namespace

ShellCommand::ShellCommand(std::vector<std::string> command)
    : m_command(std::move(command)), m_environment(QProcessEnvironment::systemEnvironment())
{
}

void ShellCommand::setVariable(const std::string& name, const std::string& value)
{
    m_environment.insert(QString::fromStdString(name), QString::fromStdString(value));
}

TextFile* ShellCommand::execute(bool captureOutput, bool includeErrors)
{
    // The program runs only once; later calls return the first output, whatever they ask for.
    if (m_executed)
        return m_output.get();

    QProcess process;
    process.setProcessEnvironment(m_environment);
    process.setProcessChannelMode(QProcess::ForwardedChannels);
    if (captureOutput) {
        m_outputFile.setFileTemplate(outputFolder() + "/XXXXXX");
        // m_executed is still false here, so a later call tries again.
        if (!m_outputFile.open())
            return nullptr;
        // Without includeErrors, error messages go to this program's own error channel and stay
        // out of the parsed text.
        process.setProcessChannelMode(includeErrors ? QProcess::MergedChannels : QProcess::ForwardedErrorChannel);
        process.setStandardOutputFile(m_outputFile.fileName());
        m_outputFile.close();
    }

    QStringList arguments;
    for (const std::string& text : m_command)
        arguments.append(QString::fromStdString(text));
    // The command must have at least the program's name, since takeFirst needs an element.
    const QString program = arguments.takeFirst();
    m_status = runSystemProgram(process, program, arguments);
    m_executed = true;

    if (captureOutput)
        m_output = std::make_unique<TextFile>(m_outputFile.fileName().toStdString().c_str(), OpenMode_Read);
    if (m_output && !m_output->isOpen())
        m_output.reset();
    return m_output.get();
}

} // namespace ContSrv
