#pragma once

#include "content_service/file.h"

namespace ContSrv {

// Reads a text line by line.
class KV_API TextFile : public File {
public:
    using File::File;

    // Reads the next line, not a character, and ends it with a zero byte in place of its line feed. If a line is longer
    // than the buffer, the next call returns its rest. False: the end of the file.
    bool fgetc(char* line, unsigned int size);
    bool isEnd();
};

} // namespace ContSrv
