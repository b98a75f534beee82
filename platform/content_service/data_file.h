#pragma once

#include "content_service/data.h"
#include "content_service/file.h"

namespace ContSrv {

// The file of one content. openData, work on the data, closeData, and the file is done.
class KV_API DataFile : public File {
public:
    using File::File;

    // The contents, positioned at their start; none when the file is not open. Opened for writing only,
    // they start empty. For reading and writing they are the present ones: after writing a whole new content
    // over them, cut what is left of a longer old one with setUsedSize(tell()). They are the caller's until
    // closeData takes them, and outlive the file.
    Data* openData();
    // Takes any data, also those made elsewhere. Opened for writing, the file gets their payload. Empty
    // data would erase the content: they are refused and the old contents stay.
    _ContSrvResult closeData(Data* data);
    // Nothing here waits for a disk, so both are the same.
    _ContSrvResult closeDataWithoutSync(Data* data) { return closeData(data); }
};

} // namespace ContSrv
