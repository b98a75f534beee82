#pragma once

#include "content_service/file.h"

namespace ContSrv {

// Reads a text line by line.
class KV_API TextFile : public File {
public:
    using File::File;

    // Puts the next line, without its line feed and closed by a zero byte, into the buffer of that size. A
    // longer line goes on with the next call. False at the end of the file.
    bool fgetc(char* line, unsigned int size);
    bool isEnd();
};

} // namespace ContSrv
