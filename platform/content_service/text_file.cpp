/*
 * Reads lines through the file's device, treating a file that isn't open as ended.
 */
#include "content_service/text_file.h"

#include <cstring>

#include <QIODevice>

namespace ContSrv {

bool TextFile::fgetc(char* line, unsigned int size)
{
    if (!isOpen() || size < 2 || getDevice()->readLine(line, size) <= 0)
        return false;
    // A last line, or a piece of a long one, has no line feed. Then this only rewrites the final
    // zero.
    line[std::strcspn(line, "\n")] = '\0';
    return true;
}

bool TextFile::isEnd()
{
    return !isOpen() || getDevice()->atEnd();
}

} // namespace ContSrv
