#pragma once

#include "content_service/file.h"

namespace ContSrv {

// Reads a text line by line.
class KV_API TextFile : public File {
public:
    using File::File;

    // Writes the next line into the buffer, with a zero byte in place of its line feed. The next call continues a line
    // that is longer than the buffer. False: the end of the file.
    bool fgetc(char* line, unsigned int size);
    bool isEnd();
};

} // namespace ContSrv
