#include "contsrv/shares/shell_command.h"

namespace ContSrv {

TextFile* ShellCommand::execute(bool, bool)
{
    return nullptr;
}

} // namespace ContSrv
